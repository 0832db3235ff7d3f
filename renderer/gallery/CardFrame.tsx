import type { ComponentProps, ReactNode } from 'react';
import { formatR } from '../../shared/values/format';
import { pnlClass } from '../journal/pnlClass';
import { useResultUnit } from '../journal/resultUnit';
import { ScreenshotImage } from '../journal/screenshots/ScreenshotImage';
import { classNames } from '../kit/styles/classNames';
import styles from './CardFrame.module.css';

type CardFrameProps = Omit<ComponentProps<'button'>, 'children'> & {
  head: ReactNode;
  date: string;
  picture: CardImageProps;
  /** How many contracts or trades; stands beside the result. */
  count: string;
  /** Shown beside a result in money. */
  r: number | null;
  /** Ends the line of the count. */
  mark?: ReactNode;
  /** Null when there is none; left out where none can be. */
  result?: number | null;
  notes: string;
};

/** One button: the picture, with what it is of above it and what came of it below. */
export function CardFrame({ head, date, picture, count, r, mark, result, notes, ...button }: CardFrameProps) {
  const { unit, format } = useResultUnit();
  return (
    <button type="button" {...button} className={classNames('card', styles.card)}>
      <span className={styles.head} title={date}>
        {head}
        <span className={classNames('fitting muted small', styles.date)}>
          <span>{date}</span>
        </span>
      </span>
      <CardImage {...picture} />
      <span className={styles.line}>
        <span className={classNames('fitting', styles.facts)}>
          <span>{count}</span>
          {unit === 'dollars' && r !== null && (
            <span>
              {/* Fainter than the minus sign that may follow, or the two read as one sign. */}
              <span className="faint">·</span> {formatR(r)}
            </span>
          )}
          {mark}
        </span>
        {result !== undefined && (
          <span className={classNames('number', result === null ? 'none' : pnlClass(result))}>
            {result === null ? '—' : format(result)}
          </span>
        )}
      </span>
      <span className={classNames('small', styles.notes)}>{notes.trim() === '' ? 'No notes' : notes}</span>
    </button>
  );
}

type CardImageProps = { fileName: string; count: number; alt: string };

function CardImage({ fileName, count, alt }: CardImageProps) {
  return (
    <span className={styles.picture}>
      <ScreenshotImage fileName={fileName} alt={alt} loading="lazy" decoding="async" />
      {count > 1 && <span className="badge">+{count - 1}</span>}
    </span>
  );
}
