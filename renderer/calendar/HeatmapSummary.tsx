/*
 * Sums up the heatmap in one line from figures that the year already holds: the count of green and
 * red days, the best and the worst day, and a key to the colours. Best and worst are left out when
 * the year has none.
 */
import type { DayResult } from '../../shared/stats/dailyResults';
import type { YearDays } from '../../shared/stats/yearDays';
import { shortDay } from '../journal/dateLabels';
import { pnlClass } from '../journal/pnlClass';
import { useResultUnit } from '../journal/resultUnit';
import { classNames } from '../kit/styles/classNames';
import styles from './YearHeatmap.module.css';

/** The months in a line, and what the colours mean. */
export function HeatmapSummary({ year: { green, red, best, worst } }: { year: YearDays }) {
  // The key uses the same classes and share variable as the cells, at two fixed strengths, so a
  // change to how cells are coloured must be made here too. It is hidden from screen readers,
  // being colour alone.
  return (
    <footer className={classNames('muted small', styles.summary)}>
      <span>
        <b className="gain">{green}</b> green {green === 1 ? 'day' : 'days'}
      </span>
      <span>
        <b className="fall">{red}</b> red {red === 1 ? 'day' : 'days'}
      </span>
      {best && <NamedDay name="Best" found={best} />}
      {worst && <NamedDay name="Worst" found={worst} />}
      <span className={styles.legend} aria-hidden>
        Loss
        <i className={styles.fall} style={{ '--share': '100%' }} />
        <i className={styles.fall} style={{ '--share': '45%' }} />
        <i />
        <i className={styles.gain} style={{ '--share': '45%' }} />
        <i className={styles.gain} style={{ '--share': '100%' }} />
        Profit
      </span>
    </footer>
  );
}

/**
 * The colour follows the result, not the name: in a year of losses even the best day is below
 * zero.
 */
function NamedDay({ name, found: { day, result } }: { name: string; found: DayResult }) {
  const { format } = useResultUnit();
  return (
    <span>
      {name} <b className={classNames('number', pnlClass(result))}>{format(result)}</b> {shortDay(day)}
    </span>
  );
}
