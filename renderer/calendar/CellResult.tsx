import { pnlClass } from '../journal/pnlClass';
import { useResultUnit } from '../journal/resultUnit';
import { classNames } from '../kit/styles/classNames';
import styles from './MonthCalendar.module.css';

/** What a day or week came to; without cents, and then without the dollar sign, where its cell is too narrow. */
export function CellResult({ result }: { result: number | null }) {
  const { format, formatShort } = useResultUnit();
  return (
    <b className={classNames('number', pnlClass(result ?? 0))}>
      {result === null ? (
        '—'
      ) : (
        <>
          <span className={styles.exact}>{format(result)}</span>
          <span className={styles.short}>{formatShort(result)}</span>
          <span className={styles.bare}>{formatShort(result).replace('$', '')}</span>
        </>
      )}
    </b>
  );
}
