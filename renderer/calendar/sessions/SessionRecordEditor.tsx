/*
 * Loads the record of one day and lets the trader change its tags, notes and screenshots. Nothing
 * is drawn until the record is there; a failed load offers a retry instead. Tag changes bring back
 * the whole session, which replaces the loaded record, while notes are stored without touching it.
 * All three kinds of change end in onSaved, so that the page can refresh what it shows about the
 * day.
 */
import { kestrune } from '../../../bridge/client';
import { MAX_SESSION_NOTES_LENGTH } from '../../../shared/trades/sessions';
import type { TagGroup, TagGroupKind } from '../../../shared/trades/tags';
import { useJournal } from '../../journal/journal';
import { useLoaded } from '../../kit/background/useLoaded';
import { NotesBox } from '../../kit/fields/NotesBox';
import { NotLoaded } from '../../kit/messages/NotLoaded';
import { Screenshots } from '../../trades/screenshots/Screenshots';
import { ChipRow } from '../../trades/tags/ChipRow';
import { scoresOf, visibleItems } from '../../trades/tags/tagText';
import { useTagChange } from '../../trades/tags/useTagChange';
import styles from './SessionRecordEditor.module.css';

type SessionRecordEditorProps = {
  /** Kept for the editor's whole life. */
  day: string;
  /** After every stored change of the record. */
  onSaved: () => void;
};

/** What the trader keeps of a day: bias, checklist, notes and screenshots. Each change is stored at once. */
export function SessionRecordEditor({ day, onSaved }: SessionRecordEditorProps) {
  const { tagGroups } = useJournal();
  const { value: record, failed, reload, setValue: setRecord } = useLoaded(() => kestrune.getSession(day), [day]);
  // A refused change leaves the record and the page alone. The answer is returned either way,
  // since useTagChange supplies the refusal text shown below the lists.
  const { change, refusal } = useTagChange(async (tag, selected, score) => {
    const answer = await kestrune.setSessionTag({ day, tagId: tag.id, selected, score: score ?? null });
    if (answer.ok) {
      // The chips take their scores from the record, so this is what makes the stored choice
      // visible.
      setRecord(answer.session);
      onSaved();
    }
    return answer;
  });
  // Without the stored record nothing may be written that could take its place.
  if (record === null) {
    // While loading, failed is still false and nothing is rendered; the message appears only after
    // a failure.
    return failed && <NotLoaded onRetry={reload}>This day's notes and checklist couldn't be loaded.</NotLoaded>;
  }

  const saveNotes = async (notes: string) => {
    // If storing fails, the rejection goes on to NotesBox and onSaved doesn't run.
    await kestrune.saveSessionNotes(day, notes);
    onSaved();
  };

  const scores = scoresOf(record);
  // Until the tag groups are there this gives an empty list, so the notes can be used without
  // waiting for them.
  const listsOf = (kind: TagGroupKind) => (tagGroups ?? []).filter((group) => group.kind === kind);
  const chips = (group: TagGroup) => (
    <ChipRow group={group} items={visibleItems(group, scores)} scores={scores} onChange={change} />
  );
  // Kept in a variable because one heading covers all these groups and must go when there are
  // none. Bias groups each bring their own heading.
  const checklists = listsOf('session');

  // A fragment, not a wrapping element: both parts must be direct children of PeriodBody's box to
  // take their own grid areas.
  return (
    <>
      <div className={styles.record}>
        {listsOf('bias').map((group) => (
          <section key={group.id}>
            <h3>Daily bias</h3>
            {chips(group)}
          </section>
        ))}
        {checklists.length > 0 && (
          <section>
            <h3>Session checklist</h3>
            {checklists.map((group) => (
              <div key={group.id} className={styles.list}>
                <span className="muted small">{group.name}</span>
                {chips(group)}
              </div>
            ))}
          </section>
        )}
        {refusal !== null && (
          <p role="alert" className="error">
            {refusal}
          </p>
        )}
        <section className={styles.notes}>
          <h3>Session notes</h3>
          <NotesBox
            textKey={`session ${day}`}
            stored={record.notes}
            save={saveNotes}
            label="Session notes"
            placeholder="How did the session go? Plan, mistakes, lessons…"
            rows={10}
            maxLength={MAX_SESSION_NOTES_LENGTH}
          />
        </section>
      </div>
      <Screenshots owner={{ sessionDay: day }} onCountChange={onSaved} className={styles.screenshots} />
    </>
  );
}
