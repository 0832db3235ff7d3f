import type { JournalChanges, StoredTrade } from '../../../shared/trades/trade';
import type { Journal } from '../database';
import { inTransaction } from '../transaction';
import { getTrade } from './trades';

const JOURNAL_COLUMNS: Record<keyof JournalChanges, string> = {
  journalNote: 'journal_note',
  bookmarked: 'bookmarked',
  stopOverride: 'stop_override',
  targetOverride: 'target_override',
  riskOverride: 'risk_override',
  commissionOverride: 'commission_override',
};

/** Writes what the trader changed on a trade; answers nothing when the trade is missing or deleted. */
export function updateJournalFields(journal: Journal, id: number, changes: JournalChanges): StoredTrade | undefined {
  inTransaction(journal, () => {
    for (const [field, value] of Object.entries(changes)) {
      // Only the record's own keys: every object also knows names like "constructor".
      if (value === undefined || !isJournalField(field)) continue;
      journal
        .prepare(`UPDATE trades SET ${JOURNAL_COLUMNS[field]} = ? WHERE id = ?`)
        .run(typeof value === 'boolean' ? Number(value) : value, id);
    }
  });
  return getTrade(journal, id);
}

/** Adds a paragraph to the notes of all the trades given; a blank text changes nothing. */
export function appendJournalNote(journal: Journal, ids: readonly number[], text: string): void {
  const paragraph = text.trim();
  if (paragraph === '') return;
  journal
    .prepare(`UPDATE trades SET journal_note = CASE journal_note WHEN '' THEN @paragraph
        ELSE journal_note || char(10, 10) || @paragraph END
      WHERE id IN (SELECT value FROM json_each(@ids))`)
    .run({ paragraph, ids: JSON.stringify(ids) });
}

function isJournalField(field: string): field is keyof JournalChanges {
  return Object.hasOwn(JOURNAL_COLUMNS, field);
}
