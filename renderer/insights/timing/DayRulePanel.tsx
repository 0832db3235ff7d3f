/*
 * Turns the tried day limits of one kind, loss or profit, into a sentence and a bar chart. The
 * rows arrive worked out; here they only get their labels and tooltips. When the figures lack
 * something, that text takes the place of the sentence and the chart is left out.
 */
import { useMemo } from 'react';
import { dayLimitMoney, dayLimitText, dayRuleNote } from '../../../shared/edge/plan/timingTexts';
import { rText, signedR } from '../../../shared/edge/rTexts';
import type { DayRuleKind } from '../../../shared/edge/simulation/dayRuleRows';
import { plural, tradeCount } from '../../../shared/values/format';
import { bold, chartTip } from '../../kit/charts/chartTip';
import type { TimingFigures } from '../model/timingFigures';
import { axisR } from './axisR';
import { RuleChart } from './RuleChart';
import { TimingPane } from './TimingPane';

type DayRulePanelProps = {
  title: string;
  kind: DayRuleKind;
  rules: TimingFigures['dayRules'][DayRuleKind];
  /** What the figures lack, if they do. */
  lacks: string | null;
  /** The average risk of a trade in money, if it is known. */
  averageRisk: number | null;
};

const AXES = { loss: 'Stop when down (R)', profit: 'Stop when up (R)' };

/** What stopping for the day at a loss or a profit would have made. */
export function DayRulePanel({ title, kind, rules, lacks, averageRisk }: DayRulePanelProps) {
  // `pays` names the best rule by its limit, while the chart wants its place in `rows`, so it is
  // looked up there. Without one the place is -1 and no bar is marked.
  const { rows, pays } = rules;
  // Memoized because the chart is built again for a new array; a `limit` of null is the row
  // without a rule, labelled "None".
  const bars = useMemo(
    () =>
      rows.map(({ limit, total, trades, stoppedDays }) => ({
        label: limit === null ? 'None' : rText(limit),
        total,
        tip: chartTip(
          dayLimitText(kind, limit) + dayLimitMoney(kind, limit, averageRisk),
          ['Total ', bold(signedR(total)), ` · ${tradeCount(trades)}`],
          `Ended early on ${plural(stoppedDays, 'day')}`,
        ),
      })),
    [rows, kind, averageRisk],
  );
  return (
    <TimingPane title={title}>
      <p>{lacks ?? dayRuleNote(kind, rules, averageRisk)}</p>
      {!lacks && (
        <RuleChart
          bars={bars}
          best={pays ? rows.findIndex(({ limit }) => limit === pays.limit) : -1}
          name={AXES[kind]}
          label={`Total by ${title.toLowerCase()}`}
          format={axisR}
        />
      )}
    </TimingPane>
  );
}
