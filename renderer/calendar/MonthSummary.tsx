/*
 * Lists a month's result, win rate and trade count, with an extra R entry when the unit is
 * dollars. All of them come from one summary of the month's trades, so they cover the same set.
 */
import { useMemo } from 'react';
import { monthTrades } from '../../shared/stats/monthTrades';
import { summarize } from '../../shared/stats/summarize';
import type { TradesByDay } from '../../shared/stats/tradesByDay';
import { formatNumber, formatR, wholePercent } from '../../shared/values/format';
import { wholeR } from '../journal/noRisk';
import { pnlClass } from '../journal/pnlClass';
import { useResultUnit } from '../journal/resultUnit';
import styles from './MonthCalendar.module.css';

/** The month in four figures, for the head of its calendar. */
export function MonthSummary({ byDay, month }: { byDay: TradesByDay; month: string }) {
  const { unit, rMode, title, format } = useResultUnit();
  // Depends on the separate fields of the unit, so a new object from the hook with the same unit
  // and rMode does not cause a new summary.
  const summary = useMemo(() => summarize(monthTrades(byDay, month), rMode, unit), [byDay, month, rMode, unit]);
  const { result, winRate, trades } = summary;
  // A null here or in the result prints a dash. pnlClass then gets 0, which only picks the class;
  // the text still tells a missing result from a zero one.
  const r = wholeR(summary);
  return (
    <dl className={styles.summary}>
      <div>
        <dt>{title}</dt>
        <dd className={pnlClass(result ?? 0)}>{result === null ? '—' : format(result)}</dd>
      </div>
      {unit === 'dollars' && (
        <div>
          <dt>R</dt>
          <dd className={pnlClass(r ?? 0)}>{r === null ? '—' : formatR(r)}</dd>
        </div>
      )}
      <div>
        <dt>Win rate</dt>
        <dd>{winRate === null ? '—' : wholePercent(winRate)}</dd>
      </div>
      <div>
        <dt>Trades</dt>
        <dd>{formatNumber(trades)}</dd>
      </div>
    </dl>
  );
}
