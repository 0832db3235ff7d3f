import { useMemo } from 'react';
import { monthTrades } from '../../shared/stats/monthTrades';
import { summarize } from '../../shared/stats/summarize';
import type { TradesByDay } from '../../shared/stats/tradesByDay';
import { formatNumber, formatR, wholePercent } from '../../shared/values/format';
import { pnlClass } from '../journal/pnlClass';
import { useResultUnit } from '../journal/resultUnit';
import styles from './MonthCalendar.module.css';

/** The month in four figures, for the head of its calendar. */
export function MonthSummary({ byDay, month }: { byDay: TradesByDay; month: string }) {
  const { unit, rMode, title, format } = useResultUnit();
  const { result, r, withRisk, winRate, trades } = useMemo(
    () => summarize(monthTrades(byDay, month), rMode, unit),
    [byDay, month, rMode, unit],
  );
  // Of a part of the trades it would be read as the same result as the dollars beside it.
  const wholeR = withRisk === trades ? r : null;
  return (
    <dl className={styles.summary}>
      <div>
        <dt>{title}</dt>
        <dd className={pnlClass(result ?? 0)}>{result === null ? '—' : format(result)}</dd>
      </div>
      {unit === 'dollars' && (
        <div>
          <dt>R</dt>
          <dd className={pnlClass(wholeR ?? 0)}>{wholeR === null ? '—' : formatR(wholeR)}</dd>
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
