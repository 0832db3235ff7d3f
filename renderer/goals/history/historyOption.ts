/*
 * Builds the ECharts option of the history chart: one bar per period and a line at the target.
 * Names, bars and the tip all go by the entry's place in history, so its order is the order on the
 * axis. Colour tells gain from loss, and a faint bar is a gain that fell short of the target.
 */
import type { GoalHistoryEntry } from '../../../shared/goals/goalHistory';
import type { Goal } from '../../../shared/goals/goals';
import { goalMoney } from '../../../shared/goals/goalTexts';
import { type ChartColors, signColor } from '../../kit/charts/chartColors';
import { referenceLines } from '../../kit/charts/chartMarks';
import { baseOption, labelAxis, valueAxis } from '../../kit/charts/chartOptions';
import { barWidth } from '../../kit/charts/chartSeries';
import { bold, chartTip } from '../../kit/charts/chartTip';
import { axisTooltip } from '../../kit/charts/chartTooltips';
import type { ChartOption } from '../../kit/charts/echarts';
import { goalAxisMoney } from '../goalAxisMoney';
import { periodName } from './periodTexts';

/** How faint a gain is that didn't reach the target. */
const WEAK = 0.45;
/** Room for each letter of the label before the target's line, in pixels. */
const LETTER = 7;

export function historyOption(colors: ChartColors, goal: Goal, history: readonly GoalHistoryEntry[]): ChartOption {
  const names = history.map(({ from }) => periodName(goal, from));
  const short = (value: number) => goalAxisMoney(goal, value);
  const tip = (place: number) => {
    const entry = history[place];
    // A place outside the history gives an empty tip.
    return entry ? chartTip(names[place] ?? '', ['Result: ', bold(goalMoney(goal, entry.result))]) : '';
  };
  // An axis that ends at the target names it a second time, perhaps right over its last round value.
  const upToTarget = { max: goal.target, axisLabel: { showMaxLabel: false } };
  // The mark line doesn't stretch an ECharts axis, so with bars all below the target the axis is
  // made to reach it: for results of 400 and 900 and a target of 1000 it ends at 1000. One result
  // at or over the target leaves the end to the axis. An empty history counts as below.
  const isAbove = history.every(({ result }) => result < goal.target);
  // Its length also sets the left margin, so a label of 10 letters gets 70 pixels.
  const targetLabel = `Target ${short(goal.target)}`;
  const base = baseOption(colors);
  return {
    ...base,
    grid: { ...base.grid, left: targetLabel.length * LETTER, right: 0 },
    tooltip: axisTooltip(colors, tip, 'band'),
    xAxis: labelAxis(colors, names),
    yAxis: valueAxis(colors, short, isAbove ? upToTarget : {}),
    series: {
      type: 'bar',
      name: 'Result',
      barWidth: barWidth(history.length),
      data: history.map(({ result, reached }) => ({
        value: result,
        itemStyle: {
          color: signColor(colors, result),
          opacity: reached || result < 0 ? 1 : WEAK,
          borderRadius: result < 0 ? [0, 0, 3, 3] : [3, 3, 0, 0],
        },
      })),
      markLine: referenceLines(colors, {
        at: goal.target,
        color: colors.accent,
        label: targetLabel,
        labelAt: 'before',
        labelColor: colors.accentText,
      }),
    },
  };
}
