import { kestrune } from '../../../bridge/client';
import type { StoredTrade } from '../../../shared/trades/trade';
import { useJournal } from '../../journal/journal';
import { NotesBox } from '../../kit/fields/NotesBox';

/** The trader's own note on a trade; made anew for each trade. */
export function NotesEditor({ trade }: { trade: StoredTrade }) {
  const { replaceTrade } = useJournal();
  const { id } = trade;
  return (
    <NotesBox
      textKey={`trade ${id} note`}
      stored={trade.journalNote}
      save={async (text) => {
        const fresh = await saveNote(id, text);
        if (fresh) replaceTrade(fresh);
      }}
      label="Trade notes"
      placeholder="Note for this trade"
      rows={6}
    />
  );
}

let sent = 0;
/** The number of the latest save that was answered, by trade. */
const answered = new Map<number, number>();

/** Stores the note; the answer to an older save than the last one answered is no news, and would put its text back. */
async function saveNote(id: number, text: string): Promise<StoredTrade | undefined> {
  sent += 1;
  const number = sent;
  const trade = await kestrune.updateJournalFields(id, { journalNote: text });
  if (!trade) throw new Error(`Trade ${id} is no longer in the journal`);
  if (number < (answered.get(id) ?? 0)) return undefined;
  answered.set(id, number);
  return trade;
}
