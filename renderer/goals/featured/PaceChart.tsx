/*
 * Draws the running result of a goal with the two paces beside it, and opens a day's trades on a
 * click. The pace and the target become lines, the lines become the points that the view must
 * hold, and both go into the chart's option. Places on the x axis are indexes into the days of the
 * pace, which is how a click finds its day again.
 */
import { useCallback, useMemo } from 'react';
import type { GoalPace } from '../../../shared/goals/goalPace';
import { goalTitle } from '../../../shared/goals/goalTexts';
import { ChartFitHint } from '../../kit/charts/ChartFitHint';
import type { ChartColors } from '../../kit/charts/chartColors';
import { EChart } from '../../kit/charts/EChart';
import { fullView, type PanZoomData } from '../../kit/charts/panZoomView';
import { ExpandChart } from '../ExpandChart';
import { openDays } from '../openDays';
import type { ShownGoalProps } from '../shownGoal';
import styles from './PaceChart.module.css';
import { paceLines } from './paceLines';
import { paceOption } from './paceOption';

/**
 * Names the dotted and the dashed line, so it must change together with the legend and the way the
 * lines are drawn.
 */
const PACE_HINT =
  "Your running result each day of the goal's period, the even pace to the target (dotted) and the pace needed from today (dashed). Drag to move, scroll to zoom after dragging, right-click to fit; click a day to see its trades.";

/** The running result, day by day, against the pace that leads to the target. */
export function PaceChart({ goal, trades, context, show, pace }: ShownGoalProps & { pace: GoalPace }) {
  const { today } = context;
  const { days, from } = pace;
  const { id, target } = goal;

  const lines = useMemo(() => paceLines(pace, target, today), [pace, target, today]);
  // The added point also keeps the list from being empty when none of the lines has a point.
  const panZoomData = useMemo((): PanZoomData => {
    // The first day and the zero line always belong to the view.
    const points = [...lines.target, ...lines.required, ...lines.result, [0, 0] as const];
    // The key is made of goal, period start and target, so it stays the same when only the results
    // change.
    return {
      values: points.map(([, value]) => value),
      xs: points.map(([place]) => place),
      key: `${id}:${from}:${target}`,
      dragToUnlock: true,
      ownView: true,
    };
  }, [lines, id, from, target]);
  // Keeps its identity until the goal, the days or the lines change, so the chart isn't handed a
  // new builder in every render.
  const build = useCallback(
    (colors: ChartColors) => paceOption(colors, goal, days, lines, fullView(panZoomData)),
    [goal, days, lines, panZoomData],
  );

  const open = (place: number) => {
    const day = days[place];
    // The axis runs on past today, and the days to come have no trades to open. If today is at
    // place 4, places 0 to 4 open and place 5 does nothing. A place outside the days is ignored
    // too.
    if (day !== undefined && day <= today) openDays(show, goal, trades, days, day);
  };
  // Used twice, on the card and in the expanded view, so both draw the same lines and answer
  // clicks alike.
  const chart = (
    <EChart
      build={build}
      label="Running result against the goal's pace"
      byColumn
      onPick={({ dataIndex }) => open(dataIndex)}
      panZoomData={panZoomData}
    />
  );
  // Shared with the expanded view in the same way as the chart.
  const legend = (
    <>
      <span className="accent">Result</span>
      <span className="gain dotted">Target pace</span>
      <span className="dashed">Required from here</span>
    </>
  );
  return (
    <>
      <div className={styles.chart}>
        {chart}
        <ChartFitHint />
      </div>
      <div className={`legend small ${styles.legend}`}>
        {legend}
        <ExpandChart title={`${goalTitle(goal, today)}: pace`} hint={PACE_HINT} legend={legend}>
          {chart}
        </ExpandChart>
      </div>
    </>
  );
}
