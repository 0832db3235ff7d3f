import type { ReactNode } from 'react';
import { classNames } from '../../kit/styles/classNames';
import { dashKey } from '../dashKey';
import type { PnlClass } from '../pnlClass';
import { Hint } from './Hint';
import styles from './Row.module.css';

type RowProps = {
  label: string;
  value: ReactNode;
  /** A side fact after the label. */
  note?: string;
  /** What the figure means. */
  hint?: string;
  tone?: PnlClass;
  /** Makes the whole row open the trades behind it. */
  onOpen?: () => void;
};

/** A labelled figure, for a list of `facts`. */
export function Row({ label, value, note, hint = '', tone, onOpen }: RowProps) {
  return (
    <div
      data-find={dashKey(label)}
      className={classNames(onOpen && styles.opens)}
      title={onOpen ? `${hint} Click to open its trades.`.trim() : hint}
    >
      <dt>
        {label} {note && <span className={classNames('muted small', styles.note)}>{note}</span>}
        {!onOpen && <Hint text={hint} />}
      </dt>
      <dd className={tone}>
        {onOpen ? (
          <button type="button" aria-description={`${hint} Opens its trades.`.trim()} onClick={onOpen}>
            <span className="sr-only">{label} </span>
            {value}
          </button>
        ) : (
          value
        )}
      </dd>
    </div>
  );
}
