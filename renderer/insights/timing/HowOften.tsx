/*
 * Shows what trading at most so many times a day would have made, as a note and a chart with one
 * bar for each limit. Amounts go through the formatters of the chosen result unit: the full one
 * for the note and tooltips, the short one for the axis.
 */
import { useMemo } from 'react';
import { frequencyNote } from '../../../shared/edge/plan/timingTexts';
import type { TradeFilter } from '../../../shared/trades/tradeFilter';
import { plural, tradeCount } from '../../../shared/values/format';
import { useResultUnit } from '../../journal/resultUnit';
import { bold, chartTip } from '../../kit/charts/chartTip';
import { countsShown } from '../countsShown';
import type { TimingFigures } from '../model/timingFigures';
import { RuleChart } from './RuleChart';
import { TimingPane } from './TimingPane';

type HowOftenProps = Pick<TimingFigures, 'frequency'> & {
  minTrades: number;
  /** That the trades pass. */
  filter: TradeFilter;
};

/** What the first trades of each day made. */
export function HowOften({ frequency, minTrades, filter }: HowOftenProps) {
  const { format, formatShort } = useResultUnit();
  // `best` must be the very object that stands in `rows`, since its place is found with `indexOf`;
  // an equal copy would give -1 and mark no bar.
  const { rows, best } = frequency;
  // `format` is a dependency because the tooltips hold finished text, which would otherwise keep
  // the old unit.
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
      <p>
        {frequencyNote(frequency, minTrades, format)} {countsShown(filter)}
      </p>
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
