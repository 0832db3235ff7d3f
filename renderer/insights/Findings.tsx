import { useCallback, useState } from 'react';
import type { EdgeGroup } from '../../shared/edge/edgeGroups';
import type { InsightsPrefs } from '../../shared/edge/plan/insightsPrefs';
import type { TradingPlan } from '../../shared/edge/plan/tradingPlan';
import type { StoredTrade } from '../../shared/trades/trade';
import { group } from '../../shared/trades/tradeGroup';
import { ScrollGuide } from '../kit/scrollGuide/ScrollGuide';
import type { ShowSimTrades } from '../simulator/simTrades/useSimTradesWindow';
import { useInsightsPrefs } from '../simulator/useInsightsPrefs';
import { useSettled } from '../simulator/useSettled';
import type { ShowTrades } from '../trades/windows/useTradesWindow';
import styles from './Findings.module.css';
import { Breakdown } from './groups/Breakdown';
import { Combinations } from './groups/Combinations';
import { StrongestAndWeakest } from './groups/StrongestAndWeakest';
import { KeyFigures } from './KeyFigures';
import { useInsights } from './model/useInsights';
import { RulesReport } from './plan/RulesReport';
import { SearchingPlan } from './plan/SearchingPlan';
import { usePlanChoices } from './plan/usePlanChoices';
import { TimingAndSize } from './timing/TimingAndSize';

type FindingsProps = {
  trades: readonly StoredTrade[];
  show: ShowTrades;
  showSim: ShowSimTrades;
  onTryPlan: (plan: TradingPlan) => void;
};

/** All sections of the page. */
export function Findings({ trades, show, showSim, onTryPlan }: FindingsProps) {
  const [prefs, setPrefs] = useInsightsPrefs();
  const onChange = useCallback(
    (changes: Partial<InsightsPrefs>) => setPrefs((prefs) => ({ ...prefs, ...changes })),
    [setPrefs],
  );
  const insights = useInsights(trades, useSettled(prefs));
  const { overall, shown, timing, hasFailed } = insights;
  const choices = usePlanChoices(prefs.planChoices, shown?.groups, setPrefs);
  const [root, setRoot] = useState<HTMLElement | null>(null);
  const showGroups = useCallback(
    (kicker: string, groups: readonly EdgeGroup[], place: number) => {
      const titled = groups.map(({ dimensionTitle, key, trades }) => group(`${dimensionTitle}: ${key}`, trades));
      show(kicker, 'group', titled, place);
    },
    [show],
  );

  return (
    <>
      <ScrollGuide root={root} label="Jump to an Insights box" />
      <div ref={setRoot} className={styles.page}>
        <KeyFigures trades={trades} overall={overall} plan={shown} />
        <div className={styles.beside}>
          {shown && timing ? (
            <RulesReport
              insights={insights}
              timing={timing}
              shown={shown}
              choices={choices}
              setPrefs={setPrefs}
              show={show}
              showSim={showSim}
              showGroups={showGroups}
              onTryPlan={onTryPlan}
            />
          ) : (
            <SearchingPlan hasFailed={hasFailed} />
          )}
          <StrongestAndWeakest insights={insights} choices={choices} showGroups={showGroups} />
        </div>
        <Breakdown insights={insights} showGroups={showGroups} prefs={prefs} onChange={onChange} />
        <Combinations insights={insights} choices={choices} showGroups={showGroups} />
        {timing && <TimingAndSize insights={insights} timing={timing} prefs={prefs} onChange={onChange} />}
      </div>
    </>
  );
}
