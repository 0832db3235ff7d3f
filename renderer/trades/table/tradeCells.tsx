/*
 * Small components that draw single cells of a trades table. They get their values ready-made and
 * turn them into text, colour and tooltips. The bookmark cell is the one that also changes
 * something, through a hook bound to its trade.
 */
import { Bookmark, Camera } from 'lucide-react';
import type { ResultUnit } from '../../../shared/trades/resultUnit';
import type { Direction, StoredTrade } from '../../../shared/trades/trade';
import {
  formatCurrency,
  formatDateTime,
  formatDay,
  formatNumber,
  formatR,
  plural,
} from '../../../shared/values/format';
import { pnlClass } from '../../journal/pnlClass';
import { CutText } from '../../kit/rows/CutText';
import { classNames } from '../../kit/styles/classNames';
import { useBookmark } from '../useBookmark';
import { EmptyMark } from './emptyAsLine';
import styles from './tradeCells.module.css';

/** The date stands apart from the time, so that a table can let it step back within a day. */
export function DateCell({ time }: { time: string }) {
  const text = formatDateTime(time);
  const date = formatDay(time);
  // The date can be cut off by its length only if the full text begins with it. Where the format
  // puts it elsewhere, the text is returned whole and unstyled.
  if (!text.startsWith(date)) return text;
  return (
    <>
      <span className={styles.date}>{date}</span>
      {text.slice(date.length)}
    </>
  );
}

export function SideBadge({ direction }: { direction: Direction }) {
  return <span className={classNames('side', direction)}>{direction === 'long' ? 'Long' : 'Short'}</span>;
}

/**
 * The mark for an empty name and the Sim badge are independent, so an account without a name can
 * still show the badge.
 */
export function AccountCell({ name, isSim }: { name: string; isSim: boolean }) {
  return (
    <span className="muted">
      {name ? <CutText>{name}</CutText> : <EmptyMark />}
      {isSim && <span className={classNames('badge', styles.sim)}>Sim</span>}
    </span>
  );
}

/**
 * The colour comes from the number and the text from the caller's format, so one component serves
 * any unit.
 */
export function ResultText({ value, format }: { value: number; format: (value: number) => string }) {
  return <span className={pnlClass(value)}>{format(value)}</span>;
}

export function ShotsCell({ count }: { count: number }) {
  return (
    <span className={styles.shots} title={plural(count, 'screenshot')}>
      <Camera aria-hidden />
      {count}
    </span>
  );
}

type PostExitCellProps = { value: number; unit: ResultUnit; ticks: number; dollars: number };

/**
 * Only a value above zero is coloured; zero stays plain. In R the text is left to formatR, in
 * other units a plus sign is put before the number. The tooltip gives ticks and dollars whichever
 * unit is chosen.
 */
export function PostExitCell({ value, unit, ticks, dollars }: PostExitCellProps) {
  return (
    <span
      className={value > 0 ? pnlClass(value) : undefined}
      title={`${formatNumber(ticks)} ticks · ${formatCurrency(dollars)} beyond your average exit`}
    >
      {unit === 'r' ? formatR(value) : `+${formatNumber(value)}`}
    </span>
  );
}

export function BookmarkCell({ trade }: { trade: StoredTrade }) {
  const toggle = useBookmark(trade);
  const name = trade.bookmarked ? 'Remove bookmark' : 'Bookmark this trade';
  return (
    <button
      type="button"
      className={styles.mark}
      aria-pressed={trade.bookmarked}
      aria-label={name}
      title={name}
      onClick={(event) => {
        // The table row opens or closes its trade on click, so without this a press on the
        // bookmark would do that too.
        event.stopPropagation();
        toggle(event);
      }}
    >
      <Bookmark aria-hidden />
    </button>
  );
}
