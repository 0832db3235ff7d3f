import { useMemo } from 'react';
import type { TradingPlan } from '../../shared/edge/plan/tradingPlan';
import { performanceStats } from '../../shared/stats/performanceStats';
import type { StoredTrade } from '../../shared/trades/trade';
import { useResultUnit } from '../journal/resultUnit';
import { NoResults } from '../journal/TradesGate';
import { Waiting } from '../kit/messages/EmptyState';
import { useSimTradesWindow } from '../simulator/simTrades/useSimTradesWindow';
import { Findings } from './Findings';
import { KeyFigures } from './KeyFigures';
import { useOnceDrawn } from './useOnceDrawn';

type EdgeInsightsProps = {
  trades: readonly StoredTrade[];
  onTryPlan: (plan: TradingPlan) => void;
};

/** Fewer are worked out so soon that words would only flicker. */
const MANY_TRADES = 10_000;

/** What works for the trader, and the plan that would have paid best. */
export function EdgeInsights(props: EdgeInsightsProps) {
  const { counted } = useResultUnit();
  const trades = useOnceDrawn(props.trades);
  const hasResults = useMemo(() => counted(props.trades).length > 0, [counted, props.trades]);
  // Here rather than in what is worked out, so that an edit in the window shows at once.
  const { show, showSim, tradesWindow } = useSimTradesWindow(props.trades);

  if (!hasResults) return <NoResults />;
  if (!trades) return <Opening trades={props.trades} />;
  return (
    <>
      <Findings trades={trades} show={show} showSim={showSim} onTryPlan={props.onTryPlan} />
      {tradesWindow}
    </>
  );
}

function Opening({ trades }: Pick<EdgeInsightsProps, 'trades'>) {
  const { counted, value } = useResultUnit();
  const overall = useMemo(() => performanceStats(counted(trades), value), [counted, trades, value]);
  return (
    <>
      <KeyFigures trades={trades} overall={overall} plan={null} />
      {trades.length > MANY_TRADES && <Waiting>Looking for what works…</Waiting>}
    </>
  );
}
