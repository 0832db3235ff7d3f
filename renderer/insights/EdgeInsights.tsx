/*
 * Draws what was found in the trades that pass the filter, or the key figures alone while there is
 * no result yet or the work has failed. Trades, filter and preferences go into one hook, whose
 * latest result may lag behind them. That result carries its own filter and unit, so the page can
 * tell when it is outdated. Its picked plan also feeds the window of trades.
 */
import { TriangleAlert } from 'lucide-react';
import { useMemo } from 'react';
import type { TradingPlan } from '../../shared/edge/plan/tradingPlan';
import type { StoredTrade } from '../../shared/trades/trade';
import type { TradeFilter } from '../../shared/trades/tradeFilter';
import { atOnce } from '../../shared/values/inParts';
import { ResultUnitContext, useResultUnit } from '../journal/resultUnit';
import { NoResults } from '../journal/TradesGate';
import { EmptyState, Waiting } from '../kit/messages/EmptyState';
import { MixedTradesNote } from '../simulator/MixedTradesNote';
import { useSimTradesWindow } from '../simulator/simTrades/useSimTradesWindow';
import { useInsightsPrefs } from '../simulator/useInsightsPrefs';
import { Findings } from './Findings';
import { KeyFigures } from './KeyFigures';
import { overallOf } from './model/edgeGroups';
import { useInsights } from './model/useInsights';

type EdgeInsightsProps = {
  trades: readonly StoredTrade[];
  /** The whole journal. */
  allTrades: readonly StoredTrade[];
  /** That the trades pass. */
  filter: TradeFilter;
  onTryPlan: (plan: TradingPlan) => void;
};

/** What works for the trader, and the plan that would have paid best. */
export function EdgeInsights({ trades, allTrades, filter, onTryPlan }: EdgeInsightsProps) {
  const unit = useResultUnit();
  const [prefs, setPrefs] = useInsightsPrefs();
  // Null insights with isCurrent true mean that the work ended without a result, which is passed
  // on as hasFailed below; with isCurrent false it is still under way.
  const { insights, isCurrent } = useInsights(trades, allTrades, filter, prefs);
  const hasResults = useMemo(() => trades.some((trade) => unit.of(trade) !== null), [unit, trades]);
  const picked = insights?.shown.picked;
  // The window takes the run under the name simulated, so the planned run is handed over as that.
  const runs = picked ? { ...picked, simulated: picked.planned } : null;
  // Here rather than in what is worked out, so that an edit in the window shows at once.
  const { show, showSim, tradesWindow } = useSimTradesWindow(trades, runs);

  // Stands after the hooks, since React needs the same hooks in the same order on each render.
  if (!hasResults) return <NoResults />;
  // Outdated findings keep the unit they were worked out in through the context, so their numbers
  // aren't formatted in a newly chosen one. Filter and unit are compared by identity.
  return (
    <>
      <MixedTradesNote trades={trades} />
      {insights ? (
        <ResultUnitContext value={insights.unit}>
          <Findings
            insights={insights}
            isCurrent={isCurrent}
            isOutdated={insights.filter !== filter || insights.unit !== unit}
            prefs={prefs}
            setPrefs={setPrefs}
            show={show}
            showSim={showSim}
            onTryPlan={onTryPlan}
          />
        </ResultUnitContext>
      ) : (
        <KeyFiguresOnly trades={trades} hasFailed={isCurrent} />
      )}
      {tradesWindow}
    </>
  );
}

type KeyFiguresOnlyProps = Pick<EdgeInsightsProps, 'trades'> & { hasFailed: boolean };

/** Until there is more, or when it could not be worked out. */
function KeyFiguresOnly({ trades, hasFailed }: KeyFiguresOnlyProps) {
  const unit = useResultUnit();
  const figures = useMemo(() => atOnce(overallOf(trades, unit)), [trades, unit]);
  return (
    <>
      <KeyFigures figures={figures} plan={null} />
      {hasFailed ? (
        <EmptyState icon={TriangleAlert} title="What works for you couldn’t be worked out" failed>
          Your trades are safe. Open the page again to try once more.
        </EmptyState>
      ) : (
        <Waiting>Looking for what works…</Waiting>
      )}
    </>
  );
}
