import type { ReactNode } from 'react';
import { marketOf } from '../../../shared/trades/symbolGrouping';
import type { StoredTrade } from '../../../shared/trades/trade';
import styles from './Diary.module.css';
import { PeriodNumbers } from './PeriodNumbers';

type EntryCardProps = {
  title: string;
  /** Stands before the markets. */
  kind?: string;
  /** What a press does. */
  hint: string;
  onOpen: () => void;
  /** What it is about. */
  days: readonly string[];
  trades: readonly StoredTrade[];
  notes: string;
  /** Stands over the notes. */
  question?: ReactNode;
  /** Stands under the notes. */
  items?: ReactNode;
  /** At the right end. */
  tools?: ReactNode;
};

/** What was written about a day or a week, beside its figures. */
export function EntryCard(props: EntryCardProps) {
  const { title, kind, hint, onOpen, days, trades, notes, question, items, tools } = props;
  return (
    <article className={styles.entry}>
      <header>
        <button type="button" title={hint} className={styles.open} onClick={onOpen}>
          <b>{title}</b>
        </button>
        <p className="small muted">{[kind, ...symbolsOf(trades)].filter(Boolean).join(' · ')}</p>
      </header>
      <PeriodNumbers days={days} trades={trades} />
      {/* Before the question that it opens, so that the keyboard comes to the answers next. */}
      <footer className={styles.tools}>{tools}</footer>
      <div>
        {question}
        {notes.trim() === '' ? <p className="muted">No notes</p> : <p className={styles.notes}>{notes}</p>}
        {items}
      </div>
    </article>
  );
}

function symbolsOf(trades: readonly StoredTrade[]): string[] {
  return [...new Set(trades.map(({ symbol }) => marketOf(symbol)))];
}
