import { entryNoteValues, parseNoteValues } from '../../../shared/trades/noteTags';
import type { Journal } from '../database';

/** Gives trades the values of their entries, where an exit's note had replaced them and the trader hasn't. */
export function takeEntryValues(journal: Journal): void {
  const trades = journal
    .prepare<[], { id: number; note: string }>(
      'SELECT id, note FROM trades WHERE id IN (SELECT trade_id FROM trade_values)',
    )
    .all();
  const replace = journal.prepare(
    'UPDATE trade_values SET value = ? WHERE trade_id = ? AND +name = ? COLLATE NOCASE AND value = ?',
  );
  for (const { id, note } of trades) {
    const atEntry = new Map(entryNoteValues(note).map(({ name, value }) => [name.toLowerCase(), value]));
    for (const { name, value: last } of parseNoteValues(note)) {
      const first = atEntry.get(name.toLowerCase());
      if (first !== last) replace.run(first, id, name, last);
    }
  }
}
