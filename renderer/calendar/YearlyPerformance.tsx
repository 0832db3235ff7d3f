/*
 * Builds a table of results by year and month and lets its figures open a window with their
 * trades. The chosen count and the current year decide which years yearlyPerformance returns;
 * those years feed the rows, the notes in the header and the tint scale. A press in a row comes
 * back to open, which gives the window all periods of the same kind that have a summary, so one
 * can step between them.
 */
import { memo, useMemo } from 'react';
import { tintScale } from '../../shared/stats/tintScale';
import { isYearCount, type YearCount, yearlyPerformance } from '../../shared/stats/yearlyPerformance';
import { MONTHS } from '../../shared/time/dateFormat';
import type { StoredTrade } from '../../shared/trades/trade';
import { group } from '../../shared/trades/tradeGroup';
import { breakevenLeftOut } from '../journal/breakevenLeftOut';
import { monthLabel } from '../journal/dateLabels';
import { useResultUnit } from '../journal/resultUnit';
import { simulatedNote } from '../journal/simulatedNote';
import { usePersistentState } from '../kit/preferences/preferences';
import { classNames } from '../kit/styles/classNames';
import { useTradesWindow } from '../trades/windows/useTradesWindow';
import { YearLine } from './YearLine';
import styles from './YearlyPerformance.module.css';
import { YearsPicker } from './YearsPicker';

type YearlyPerformanceProps = {
  /** Of any date. */
  trades: readonly StoredTrade[];
  today: string;
};

/** The trader's years by month. Each figure opens its trades, from where one steps to the next month or year. */
export const YearlyPerformance = memo(function YearlyPerformance({ trades, today }: YearlyPerformanceProps) {
  const inUnit = useResultUnit();
  const { unit, rMode, title } = inUnit;
  const [count, setCount] = usePersistentState<YearCount>('ui.dashboardYears', 3, isYearCount);
  // Taken from the text of the date, 2024 from 2024-03-05. As a number it stays the same from day
  // to day, so the years are not worked out again until the year changes.
  const thisYear = Number(today.slice(0, 4));
  const years = useMemo(
    () => yearlyPerformance(trades, rMode, unit, thisYear, count),
    [trades, rMode, unit, thisYear, count],
  );
  // Both notes are drawn from the trades of the years on show, not from all trades, so they can
  // change with the chosen count.
  const [leftOut, simulated] = useMemo(() => {
    const shown = years.flatMap((year) => year.trades);
    return [breakevenLeftOut(shown, inUnit), simulatedNote(shown, inUnit)];
  }, [years, inUnit]);
  // One scale serves every row, so the same tint stands for the same size of result in any year.
  // Only months go in, with null for those without a summary; yearly totals would dwarf them.
  const scale = useMemo(
    () =>
      tintScale(
        years.flatMap(({ months }) => months.map(({ summary }) => summary?.result ?? null)),
        unit,
      ),
    [years, unit],
  );
  const { show, tradesWindow } = useTradesWindow(trades);

  function open(period: string): void {
    // toReversed returns a copy. Reversing in place would also turn round the memoized years, and
    // with them the rows of the table.
    const oldestFirst = years.toReversed();
    // Periods are told apart by length: "2024" is a year, "2024-03" a month.
    const isYear = period.length === 4;
    // Periods without a summary are dropped before the place is looked up, so that the index fits
    // the groups. If January and March have trades and February has none, March follows January at
    // once.
    const periods = (isYear ? oldestFirst : oldestFirst.flatMap(({ months }) => months)).filter(
      ({ summary }) => summary !== null,
    );
    const groups = periods.map((one) => group(isYear ? one.period : monthLabel(one.period), one.trades));
    // The pressed period is found here because YearLine makes a button only where there is a
    // summary.
    const place = periods.findIndex((one) => one.period === period);
    show(isYear ? 'Year' : 'Month', isYear ? 'year' : 'month', groups, place);
  }

  return (
    <section className={classNames('card pane', styles.yearly)} aria-label="Yearly performance">
      <header>
        <h2>Yearly performance</h2>
        <span className="muted small">{title} per month</span>
        {leftOut && <span className="muted small">{leftOut}</span>}
        {simulated && <span className="muted small">{simulated}</span>}
        <YearsPicker count={count} onChange={setCount} />
      </header>
      <div className={styles.scroller}>
        <table className={classNames('figures-table', styles.table)}>
          <thead>
            <tr>
              {['Year', ...MONTHS, 'Total', 'Win %', 'Trades'].map((head) => (
                <th key={head} scope="col">
                  {head}
                </th>
              ))}
            </tr>
          </thead>
          <tbody>
            {years.map((year) => (
              <YearLine key={year.period} year={year} scale={scale} onOpen={open} />
            ))}
          </tbody>
        </table>
      </div>
      {tradesWindow}
    </section>
  );
});
