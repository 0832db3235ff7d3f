/*
 * Offers tags, a note, exports and deletion for the ticked trades. Apart from the report button,
 * which is handed the trades directly, these actions run through `report`, which turns their
 * outcome or error into the one message of the bar. Changes go to the back end first, and the
 * journal follows only once it has answered: changed trades are replaced, while a deletion clears
 * the ticks and reloads. The draft of the note lives outside this component and its menu, so
 * closing either doesn't lose it.
 */
import { Download, FileBraces, Trash2, X } from 'lucide-react';
import { useState } from 'react';
import { kestrune } from '../../../bridge/client';
import type { Tag, TagGroup, TagGroupKind } from '../../../shared/trades/tags';
import { formatNumber, tradeCount } from '../../../shared/values/format';
import { useJournal } from '../../journal/journal';
import { ExportReportButton } from '../../journal/print/ExportReportButton';
import { useResultUnit } from '../../journal/resultUnit';
import { savedTrades } from '../../journal/savedTrades';
import { Button, buttonClass } from '../../kit/buttons/Button';
import { Question } from '../../kit/dialogs/Question';
import { sendText } from '../../kit/fields/sendText';
import { Dropdown } from '../../kit/menus/Dropdown';
import type { ExportNoticeState } from '../../kit/messages/useExportNotice';
import { classNames } from '../../kit/styles/classNames';
import { BulkNoteForm } from './BulkNoteForm';
import { BulkTagMenu } from './BulkTagMenu';
import styles from './SelectionBar.module.css';
import { useNoteDraft } from './useNoteDraft';
import type { Ticks } from './useTicks';

/** Acts on all ticked trades at once. */
export function SelectionBar({ ticks, className }: { ticks: Ticks; className?: string }) {
  const { trades, clear } = ticks;
  const { tagGroups, replaceTrades, reloadJournal } = useJournal();
  const { rMode } = useResultUnit();
  const [message, setMessage] = useState<ExportNoticeState | null>(null);
  const [isAsking, setAsking] = useState(false);
  const [note, setNote] = useNoteDraft();
  const hasDraft = note.trim() !== '';
  // Taken from the listed trades, not from `ticks.checked.ids`, so a ticked trade that has left
  // the list is neither changed, exported nor deleted.
  const tradeIds = trades.map(({ id }) => id);
  // Actions keep the count of the render they were started in, so their message names the number
  // they were sent for even if the ticks change meanwhile.
  const count = tradeCount(trades.length);

  /** Shows what came of an action, a failure too; says whether it was done. */
  const report = async (action: () => Promise<ExportNoticeState | undefined>): Promise<boolean> => {
    try {
      const outcome = await action();
      if (outcome) setMessage(outcome);
      // An action without an outcome counts as not done and leaves the earlier message standing.
      return outcome?.ok ?? false;
    } catch (error) {
      // Anything can be thrown in JavaScript, so a value that is no `Error` is shown as text.
      setMessage({ ok: false, text: error instanceof Error ? error.message : String(error) });
      return false;
    }
  };
  const setTag = (tag: Tag, selected: boolean) =>
    report(async () => {
      const answer = await kestrune.setTagOnTrades({ tradeIds, tagId: tag.id, selected });
      // A refusal comes as an answer, not as an error. Returning here leaves the journal's trades
      // as they were.
      if (!answer.ok) return { ok: false, text: answer.message };
      replaceTrades(answer.trades);
      return {
        ok: true,
        text: `${selected ? 'Added' : 'Removed'} “${tag.name}” ${selected ? 'to' : 'from'} ${count}.`,
      };
    });
  // Its promise of true or false is what `sendText` gets to learn whether the note was added.
  const addNote = (text: string) =>
    report(async () => {
      replaceTrades((await kestrune.appendNote({ tradeIds, text })).trades);
      return { ok: true, text: `Added the note to ${count}.` };
    });
  const remove = () => {
    // Takes the question away before the request goes out, so it doesn't stand there while the
    // back end works.
    setAsking(false);
    report(async () => {
      await kestrune.deleteTrades(tradeIds);
      // Reached only when the deletion succeeded. After a failure the ticks remain, and the same
      // trades can be tried again.
      clear();
      reloadJournal();
      return undefined;
    });
  };
  const menuButton = buttonClass();

  return (
    <div className={classNames(styles.room, className)}>
      <div role="toolbar" aria-label="Selected trades" className={styles.bar}>
        <b>{formatNumber(trades.length)} selected</b>
        <Dropdown label="Strategies" role="dialog" buttonClassName={menuButton}>
          {() => <BulkTagMenu sections={sectionsOf(tagGroups, STRATEGIES)} named={false} onSet={setTag} />}
        </Dropdown>
        <Dropdown label="Checklist" role="dialog" buttonClassName={menuButton}>
          {() => <BulkTagMenu sections={sectionsOf(tagGroups, CHECKLISTS)} named onSet={setTag} />}
        </Dropdown>
        <Dropdown
          label="Add note"
          role="dialog"
          buttonClassName={menuButton}
          active={hasDraft}
          title={hasDraft ? 'Holds a note that isn’t added yet' : undefined}
        >
          {(close) => (
            <BulkNoteForm
              text={note}
              onTextChange={setNote}
              count={count}
              onAdd={() => {
                // Closes the menu without waiting for the answer. The outcome appears in the bar,
                // and the text is still in the draft.
                close();
                void sendText(note, setNote, addNote);
              }}
            />
          )}
        </Dropdown>
        <hr className="upright" />
        <Button
          icon={Download}
          onClick={() => report(async () => savedTrades(await kestrune.exportTradesCsv({ tradeIds, rMode })))}
        >
          Export CSV
        </Button>
        <ExportReportButton trades={trades} />
        <Button
          icon={FileBraces}
          title="Everything about these trades as a JSON file"
          onClick={() => report(async () => savedTrades(await kestrune.exportTradesJson({ tradeIds, rMode })))}
        >
          Export JSON
        </Button>
        <hr className="upright" />
        <Button kind="danger" icon={Trash2} className={styles.delete} onClick={() => setAsking(true)}>
          Delete
        </Button>
        <Button kind="quiet" icon={X} className={styles.clear} onClick={clear}>
          Clear
        </Button>
        {(isAsking || message) && (
          <div className={styles.outcome}>
            {isAsking && (
              <Question answer="Delete" onAnswer={remove} onCancel={() => setAsking(false)}>
                Delete {count}? You can restore them from Settings → Deleted.
              </Question>
            )}
            {message && (
              <p role="status" className={classNames(!message.ok && 'error')}>
                {message.text}
              </p>
            )}
          </div>
        )}
      </div>
    </div>
  );
}

const STRATEGIES: readonly TagGroupKind[] = ['strategy'];
/**
 * The order here has no effect: `sectionsOf` only asks whether a kind is included and keeps the
 * order of the groups.
 */
const CHECKLISTS: readonly TagGroupKind[] = ['pretrade', 'checklist'];

/** The lists of these kinds with what can be set on many trades: a gauge needs a score for each. */
function sectionsOf(groups: readonly TagGroup[] | null, kinds: readonly TagGroupKind[]): TagGroup[] {
  // Without groups the result is empty, and the menu shows its hint. Groups are copied before
  // their tags are narrowed, so those of the journal stay whole. One holding just a retired item
  // and a gauge up to 5 ends with no tags and is dropped.
  return (groups ?? [])
    .filter(({ kind }) => kinds.includes(kind))
    .map((group) => ({ ...group, tags: group.tags.filter((tag) => !tag.retired && tag.gaugeMax === null) }))
    .filter(({ tags }) => tags.length > 0);
}
