/*
 * Lays out the sections of the insights and gives them the same result, plan choices and way to
 * open trades. The figures come from insights, which may be older than prefs; the controls show
 * prefs, so they answer at once while the figures follow. Changes go up through setPrefs and come
 * back as new props. An outdated result stays readable but gets its own look.
 */
import { useCallback, useState } from 'react';
import type { EdgeGroup } from '../../shared/edge/edgeGroups';
import type { InsightsPrefs } from '../../shared/edge/plan/insightsPrefs';
import type { TradingPlan } from '../../shared/edge/plan/tradingPlan';
import { group } from '../../shared/trades/tradeGroup';
import { ScrollGuide } from '../kit/scrollGuide/ScrollGuide';
import { classNames } from '../kit/styles/classNames';
import type { ShowSimTrades } from '../simulator/simTrades/useSimTradesWindow';
import type { ShowTrades } from '../trades/windows/useTradesWindow';
import styles from './Findings.module.css';
import { Breakdown } from './groups/Breakdown';
import { Combinations } from './groups/Combinations';
import { StrongestAndWeakest } from './groups/StrongestAndWeakest';
import { KeyFigures } from './KeyFigures';
import type { Insights } from './model/workOutInsights';
import { RulesReport } from './plan/RulesReport';
import { usePlanChoices } from './plan/usePlanChoices';
import { TimingAndSize } from './timing/TimingAndSize';

type FindingsProps = {
  insights: Insights;
  /** Whether they are those of this moment. */
  isCurrent: boolean;
  /** Whether they are of other trades, or in another unit, than the trader has chosen meanwhile. */
  isOutdated: boolean;
  /** As they are set at this moment; the figures follow. */
  prefs: InsightsPrefs;
  setPrefs: (change: (prefs: InsightsPrefs) => InsightsPrefs) => void;
  show: ShowTrades;
  showSim: ShowSimTrades;
  onTryPlan: (plan: TradingPlan) => void;
};

/** All sections of the page. */
export function Findings(props: FindingsProps) {
  const { insights, isCurrent, isOutdated, prefs, setPrefs, show, showSim, onTryPlan } = props;
  // Merges into the preferences as they are when the change is applied, not as they were when this
  // was drawn, so two quick changes to different fields don't undo each other.
  const onChange = useCallback(
    (changes: Partial<InsightsPrefs>) => setPrefs((prefs) => ({ ...prefs, ...changes })),
    [setPrefs],
  );
  const { shown } = insights;
  // The choices are those of this moment, but the groups they are matched with belong to the
  // result on screen.
  const choices = usePlanChoices(prefs.planChoices, shown.groups, setPrefs);
  // State rather than a ref: the element is null on the first render, and setting it draws
  // ScrollGuide again with the real one.
  const [root, setRoot] = useState<HTMLElement | null>(null);
  const showGroups = useCallback(
    (kicker: string, groups: readonly EdgeGroup[], place: number) => {
      // The order stays as it is, so place still points at the clicked group. A dimension titled
      // Weekday with the key Monday becomes "Weekday: Monday", which tells groups of different
      // dimensions apart in one list.
      const titled = groups.map(({ dimensionTitle, key, trades }) => group(`${dimensionTitle}: ${key}`, trades));
      show(kicker, 'group', titled, place);
    },
    [show],
  );

  return (
    <>
      <ScrollGuide root={root} label="Jump to an Insights box" />
      <div ref={setRoot} aria-busy={!isCurrent} className={classNames(styles.page, isOutdated && 'outdated')}>
        <KeyFigures figures={insights} plan={insights} />
        <div className={styles.beside}>
          <RulesReport
            insights={insights}
            choices={choices}
            setPrefs={setPrefs}
            show={show}
            showSim={showSim}
            showGroups={showGroups}
            onTryPlan={onTryPlan}
          />
          <StrongestAndWeakest insights={insights} choices={choices} showGroups={showGroups} />
        </div>
        <Breakdown insights={insights} showGroups={showGroups} prefs={prefs} onChange={onChange} />
        <Combinations insights={insights} choices={choices} showGroups={showGroups} />
        <TimingAndSize insights={insights} prefs={prefs} onChange={onChange} />
      </div>
    </>
  );
}
