/*
 * Lays one day's session out in an EntryCard: its date, notes, items, tools and, when asked for,
 * the question before deletion. The card keeps no state of its own. The bin only calls
 * onAsk(true), the parent then passes isAsking back, and the question appears over the notes;
 * onDelete is called from the question and never from the bin itself.
 */
import { Image, Trash2 } from 'lucide-react';
import type { SessionSummary } from '../../../shared/trades/sessions';
import type { StoredTrade } from '../../../shared/trades/trade';
import { DeleteSessionQuestion } from '../../calendar/sessions/DeleteSessionQuestion';
import { longDate } from '../../journal/dateLabels';
import { IconButton } from '../../kit/buttons/IconButton';
import { classNames } from '../../kit/styles/classNames';
import styles from './Diary.module.css';
import { EntryCard } from './EntryCard';

type DayCardProps = {
  session: SessionSummary;
  trades: readonly StoredTrade[];
  /** Null while the lists load. */
  tagNames: ReadonlyMap<number, string> | null;
  onOpen: () => void;
  /** Whether the trader is asked if the session is to go. */
  isAsking: boolean;
  /**
   * True puts the question up, false takes it away; the card changes only once the parent passes a
   * new isAsking.
   */
  onAsk: (asks: boolean) => void;
  onDelete: () => void;
};

export function DayCard({ session, trades, tagNames, onOpen, isAsking, onAsk, onDelete }: DayCardProps) {
  // An item without a known name is shown as "Item". A score of 0 is still drawn, since only null
  // leaves the score out.
  const { day, notes, tags, screenshotCount } = session;
  // Serves as both tooltip and accessible name, because the button shows just a number beside an
  // icon that is hidden from screen readers.
  const shots = `${screenshotCount} screenshots`;
  return (
    <EntryCard
      title={longDate(day)}
      hint="Open this day's session"
      onOpen={onOpen}
      days={[day]}
      trades={trades}
      notes={notes}
      question={
        isAsking && (
          <div className={styles.question}>
            <DeleteSessionQuestion onDelete={onDelete} onCancel={() => onAsk(false)} />
          </div>
        )
      }
      items={
        tagNames &&
        tags.length > 0 && (
          <ul className={classNames('badges', styles.items)}>
            {tags.map(({ tagId, score }) => (
              <li key={tagId} className="badge">
                {tagNames.get(tagId) ?? 'Item'}
                {score !== null && <span className="faint">{score}</span>}
              </li>
            ))}
          </ul>
        )
      }
      tools={
        <>
          {screenshotCount > 0 && (
            <button type="button" tabIndex={-1} title={shots} aria-label={shots} onClick={onOpen}>
              <Image aria-hidden />
              {screenshotCount}
            </button>
          )}
          <IconButton
            icon={Trash2}
            label="Delete session"
            aria-description={longDate(day)}
            onClick={() => onAsk(true)}
          />
        </>
      }
    />
  );
}
