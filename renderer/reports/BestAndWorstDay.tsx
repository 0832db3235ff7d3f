/*
 * Shows a period's best and worst day as two buttons that hand the picked day to the caller. Both
 * rows stay in place when a day is null: the button is then disabled, and its note reads "None".
 */
import type { PeriodDay } from '../../shared/edge/periodSummaries';
import { formatDay, tradeCount } from '../../shared/values/format';
import { useResultUnit } from '../journal/resultUnit';
import { NamedSum } from './NamedSum';
import styles from './Ranks.module.css';

type BestAndWorstDayProps = { best: PeriodDay | null; worst: PeriodDay | null; onOpen: (day: PeriodDay) => void };

export function BestAndWorstDay({ best, worst, onOpen }: BestAndWorstDayProps) {
  const { format } = useResultUnit();
  // A missing day still needs a number for its sum, so it passes 0. Its own format then writes a
  // dash, which keeps that 0 from being read as a day that broke even.
  const rows = [
    { name: 'Best', day: best },
    { name: 'Worst', day: worst },
  ];
  return (
    <section>
      <h3>Best &amp; worst day</h3>
      <ul className={styles.ranks}>
        {rows.map(({ name, day }) => (
          <li key={name}>
            <NamedSum
              name={name}
              note={day ? `${formatDay(day.day)} · ${tradeCount(day.trades.length)}` : 'None'}
              sum={day?.result ?? 0}
              format={day ? format : () => '—'}
              disabled={!day}
              onClick={() => day && onOpen(day)}
            />
          </li>
        ))}
      </ul>
    </section>
  );
}
