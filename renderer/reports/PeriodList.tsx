/*
 * Lists the latest periods as buttons, under a field that sets how many to list. The field saves
 * through onCountChange, and the new count comes back as a prop. Periods arrive newest first, so
 * cutting the list at the count drops the oldest.
 */
import type { PeriodKind, PeriodSummary } from '../../shared/edge/periodSummaries';
import { formatPercent, tradeCount } from '../../shared/values/format';
import { useResultUnit } from '../journal/resultUnit';
import { SavedField } from '../kit/fields/SavedField';
import { NamedSum } from './NamedSum';
import styles from './PeriodList.module.css';
import { readCount } from './periodReportPrefs';
import { usePeriodTitles } from './usePeriodTitles';

type PeriodListProps = {
  kind: PeriodKind;
  /** Newest first. */
  periods: readonly PeriodSummary[];
  /**
   * May belong to a period beyond the count; then no row is marked as current.
   */
  shownKey: string;
  onShow: (key: string) => void;
  /** How many of them to list. */
  count: number;
  onCountChange: (count: number) => void;
};

/**
 * The field is keyed by kind, so React mounts a new one on a switch between months and weeks, and
 * nothing it held for one is carried to the other. A count larger than the number of periods
 * simply lists them all.
 */
export function PeriodList({ kind, periods, shownKey, onShow, count, onCountChange }: PeriodListProps) {
  const { format } = useResultUnit();
  const { title } = usePeriodTitles(kind);
  const unit = kind === 'month' ? 'months' : 'weeks';
  const name = kind === 'month' ? 'Months' : 'Weeks';
  return (
    <nav aria-label={name} className={`card ${styles.list}`}>
      <p className="muted">
        Show the last
        <SavedField
          key={kind}
          stored={count}
          write={String}
          read={readCount}
          onSave={onCountChange}
          atOnce
          inputMode="numeric"
          aria-label={`${name} to list`}
        />
        {unit}
      </p>
      <ul>
        {periods.slice(0, count).map(({ key, trades, winRate, net }) => (
          <li key={key}>
            <NamedSum
              name={title(key)}
              note={`${tradeCount(trades.length)}${winRate === null ? '' : ` · ${formatPercent(winRate)} won`}`}
              sum={net}
              format={format}
              aria-current={key === shownKey || undefined}
              onClick={() => onShow(key)}
            />
          </li>
        ))}
      </ul>
    </nav>
  );
}
