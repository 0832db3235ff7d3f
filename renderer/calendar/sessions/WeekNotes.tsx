/*
 * Loads the note of one week and stores it again through a NotesBox. The box appears only once the
 * load has succeeded, so an edit can't start from a blank text that would replace the stored one.
 */
import { kestrune } from '../../../bridge/client';
import { MAX_SESSION_NOTES_LENGTH } from '../../../shared/trades/sessions';
import { useLoaded } from '../../kit/background/useLoaded';
import { NotesBox } from '../../kit/fields/NotesBox';
import { NotLoaded } from '../../kit/messages/NotLoaded';
import styles from './WeekNotes.module.css';

type WeekNotesProps = {
  /** Kept for the box's whole life. */
  week: string;
  onSaved?: () => void;
};

export function WeekNotes({ week, onSaved }: WeekNotesProps) {
  const { value: stored, failed, reload } = useLoaded(() => kestrune.getWeeklyNote(week), [week]);
  // Only null counts as not loaded; an empty note still opens the box. While loading, failed is
  // false and nothing is rendered.
  if (stored === null) return failed && <NotLoaded onRetry={reload}>This week's notes couldn't be loaded.</NotLoaded>;
  return (
    <section className={styles.notes}>
      <h3>Weekly notes</h3>
      <NotesBox
        textKey={`week ${week}`}
        stored={stored}
        save={async (notes) => {
          // Awaited first, so that a failed save skips onSaved and its error reaches NotesBox.
          await kestrune.saveWeeklyNote(week, notes);
          onSaved?.();
        }}
        label="Weekly notes"
        placeholder="How did the week go? What worked, what to change next week…"
        rows={10}
        maxLength={MAX_SESSION_NOTES_LENGTH}
      />
    </section>
  );
}
