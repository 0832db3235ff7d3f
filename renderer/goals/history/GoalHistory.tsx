/*
 * Shows the goal's last periods as bars against its target, with a count of those hit. goalHistory
 * yields one entry per period, and that order carries through: the bar's index, the entry and the
 * group of trades opened by a click share one place. The same chart and legend appear in the card
 * and in its expanded view.
 */
import { useCallback, useMemo } from 'react';
import { goalHistory } from '../../../shared/goals/goalHistory';
import { stepPeriod } from '../../../shared/goals/goalPeriods';
import { goalMoney, goalTitle } from '../../../shared/goals/goalTexts';
import { goalTrades } from '../../../shared/goals/goalTrades';
import { addDays } from '../../../shared/time/tradingDay';
import { group } from '../../../shared/trades/tradeGroup';
import { plural } from '../../../shared/values/format';
import type { ChartColors } from '../../kit/charts/chartColors';
import { EChart } from '../../kit/charts/EChart';
import { classNames } from '../../kit/styles/classNames';
import { ExpandChart } from '../ExpandChart';
import type { ShownGoalProps } from '../shownGoal';
import styles from './GoalHistory.module.css';
import { historyOption } from './historyOption';
import { HISTORY_TITLE, periodTitle } from './periodTexts';

const HINT = "The goal's result in each of its last periods against its target. Click a bar to see its trades.";

/** What the last periods came to, held against the target. */
export function GoalHistory({ goal, trades, context, show }: ShownGoalProps) {
  const { period, target } = goal;
  const history = useMemo(() => goalHistory(goal, trades, context), [goal, trades, context]);
  // Kept between renders, so EChart gets a new build function only when the goal or its history
  // changes.
  const build = useCallback((colors: ChartColors) => historyOption(colors, goal, history), [goal, history]);
  const name = HISTORY_TITLE[period];
  const title = `${name} history · ${goalTitle(goal, context.today)}`;
  const hits = history.filter(({ reached }) => reached).length;
  // Entries that are neither reached nor missed are left out: with 7 reached, 4 missed and 1 open
  // the header says 7 of 11. At 0 it drops the count and shows just the target.
  const decided = hits + history.filter(({ missed }) => missed).length;

  const open = (place: number) => {
    // Every entry gets a group, even one without trades. Filtering out empty ones would shift the
    // places and open the wrong period.
    const groups = history.map(({ from }) => {
      // The day before the next period begins: a month from 2026-06-01 steps to 2026-07-01 and
      // ends on 2026-06-30.
      const last = addDays(stepPeriod(period, from, 1), -1);
      return group(periodTitle(goal, from), goalTrades(goal, trades, from, last));
    });
    show(name, period, groups, place);
  };
  const chart = (
    <EChart
      build={build}
      label={`${name} results against the goal`}
      byColumn
      onPick={({ dataIndex }) => open(dataIndex)}
    />
  );
  const legend = (
    <>
      <span className="gain block">Goal hit</span>
      <span className="gain block weak">Positive, below goal</span>
      <span className="fall block">Loss</span>
    </>
  );
  return (
    <section
      aria-label={`${name} goal history`}
      data-find="goals:history"
      className={classNames('card pane', styles.history)}
    >
      <header>
        <h2>{title}</h2>
        <span className="muted small">
          {decided > 0 && `${hits} of ${plural(decided, period)} hit · `}target {goalMoney(goal, target)}
        </span>
      </header>
      <div className={styles.chart}>{chart}</div>
      <div className={classNames('legend small', styles.legend)}>
        {legend}
        <ExpandChart title={title} hint={HINT} legend={legend}>
          {chart}
        </ExpandChart>
      </div>
    </section>
  );
}
