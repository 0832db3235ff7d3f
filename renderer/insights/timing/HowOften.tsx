import { useMemo } from 'react';
import { frequencyNote } from '../../../shared/edge/plan/timingTexts';
import { plural, tradeCount } from '../../../shared/values/format';
import { useResultUnit } from '../../journal/resultUnit';
import { bold, chartTip } from '../../kit/charts/chartTip';
import type { TimingFigures } from '../model/timingFigures';
import { RuleChart } from './RuleChart';
import { TimingPane } from './TimingPane';

/** What the first trades of each day made. */
export function HowOften({ frequency }: Pick<TimingFigures, 'frequency'>) {
  const { format, formatShort } = useResultUnit();
  const { rows, best } = frequency;
  const bars = useMemo(
    () =>
      rows.map(({ limit, trades, total, perDay }) => ({
        label: `${limit}`,
        total,
        tip: chartTip(
          `At most ${plural(limit, 'trade')} a day`,
          ['Total ', bold(format(total)), ` · ${tradeCount(trades)}`],
          ['Per day ', bold(format(perDay))],
        ),
      })),
    [rows, format],
  );
  return (
    <TimingPane title="How often to trade">
      <p>{frequencyNote(frequency, format)}</p>
      <RuleChart
        bars={bars}
        best={best ? rows.indexOf(best) : -1}
        name="Trades a day"
        label="Total by most trades a day"
        format={formatShort}
      />
    </TimingPane>
  );
}
