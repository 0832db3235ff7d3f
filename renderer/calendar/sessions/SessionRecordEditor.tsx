import { useState } from 'react';
import { kestrune } from '../../../bridge/client';
import type { TagGroup, TagGroupKind } from '../../../shared/trades/tags';
import { NotesBox } from '../../kit/controls/NotesBox';
import { useLoaded } from '../../kit/useLoaded';
import { Screenshots } from '../../trades/screenshots/Screenshots';
import { ChipRow, type TagChange } from '../../trades/tags/ChipRow';
import { scoresOf, visibleItems } from '../../trades/tags/tagText';
import styles from './SessionRecordEditor.module.css';

type SessionRecordEditorProps = {
  /** Kept for the editor's whole life. */
  day: string;
  groups: readonly TagGroup[];
  /** After every stored change of the record. */
  onSaved: () => void;
};

/** What the trader keeps of a day: bias, checklist, notes and screenshots. Each change is stored at once. */
export function SessionRecordEditor({ day, groups, onSaved }: SessionRecordEditorProps) {
  const { value: record, setValue: setRecord } = useLoaded(() => kestrune.getSession(day), [day]);
  const [refusal, setRefusal] = useState<string | null>(null);
  if (record === null) return null;

  const change: TagChange = async (tag, selected, score) => {
    const answer = await kestrune.setSessionTag({ day, tagId: tag.id, selected, score: score ?? null });
    if (answer.ok) {
      setRecord(answer.session);
      onSaved();
    }
    setRefusal(answer.ok ? null : answer.message);
    return answer.ok;
  };
  const saveNotes = async (notes: string) => {
    await kestrune.saveSessionNotes(day, notes);
    onSaved();
  };

  const scores = scoresOf(record);
  const listsOf = (kind: TagGroupKind) => groups.filter((group) => group.kind === kind);
  const chips = (group: TagGroup) => (
    <ChipRow group={group} items={visibleItems(group, scores)} scores={scores} onChange={change} />
  );
  const checklists = listsOf('session');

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
          />
        </section>
      </div>
      <Screenshots owner={{ sessionDay: day }} onCountChange={onSaved} className={styles.screenshots} />
    </>
  );
}
