/*
 * Renders a year as a table row: its name, its months, then the total, win rate and trade count.
 * The months and the total share one helper, because a year carries a period and a summary just as
 * a month does, and a press hands that period to onOpen.
 */
import type { PeriodSummary, YearRow } from '../../shared/stats/yearlyPerformance';
import { formatNumber, formatPercent, tradeCount } from '../../shared/values/format';
import { monthLabel } from '../journal/dateLabels';
import { pnlClass } from '../journal/pnlClass';
import { useResultUnit } from '../journal/resultUnit';
import { classNames } from '../kit/styles/classNames';
import styles from './YearlyPerformance.module.css';

type YearLineProps = {
  year: YearRow;
  /** What the months' tints are held against. */
  scale: number;
  /** Takes a month or a year. */
  onOpen: (period: string) => void;
};

export function YearLine({ year, scale, onOpen }: YearLineProps) {
  const { format } = useResultUnit();
  const { summary } = year;

  // There are three cases: no summary gives a dash that cannot be pressed, a summary whose result
  // is null reads "no R" but still opens its trades, and a number is formatted in the chosen unit.
  const result = ({ period, summary: found }: PeriodSummary, title: string) =>
    found ? (
      <button type="button" title={title} onClick={() => onOpen(period)}>
        {found.result === null ? 'no R' : format(found.result)}
      </button>
    ) : (
      <span className="none">—</span>
    );

  return (
    <tr>
      <th scope="row">{year.period}</th>
      {year.months.map((month) => {
        // A missing result counts as 0 and gets neither tint class. The share starts at 6% and
        // reaches 26% when the result is as large as the scale: 500 against a scale of 1000 gives
        // 6 + 20 * 0.5 = 16%. The scale must not be 0, since 0 / 0 is NaN.
        const made = month.summary?.result ?? 0;
        const title = `${monthLabel(month.period)}: ${tradeCount(month.trades.length)}. Click to see them.`;
        return (
          <td
            key={month.period}
            className={classNames(pnlClass(made), styles.month, made > 0 && styles.gain, made < 0 && styles.fall)}
            style={{ '--share': `${Math.round(6 + (20 * Math.abs(made)) / scale)}%` }}
          >
            {result(month, title)}
          </td>
        );
      })}
      <td className={classNames(styles.total, pnlClass(summary?.result ?? 0))}>
        {result(year, `Every trade of ${year.period}. Click to see them.`)}
      </td>
      <td>{summary?.winRate == null ? <span className="none">—</span> : formatPercent(summary.winRate)}</td>
      <td>{summary ? formatNumber(summary.trades) : <span className="none">—</span>}</td>
    </tr>
  );
}
