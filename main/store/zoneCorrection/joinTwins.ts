import type { Journal } from '../database';
import type { Twin } from './findTwins';
import { correctionTaker } from './takeCorrections';
import { entryTaker } from './takeEntries';
import { figureTaker } from './takeFigures';

/**
 * Makes one trade of each pair. The one from the Trades list stays, live if either was, and takes what the study and the
 * trader have given the other. Runs inside the caller's transaction.
 */
export function joinTwins(journal: Journal, twins: readonly Twin[]): void {
  const isEdited = journal.prepare('SELECT 1 FROM trades WHERE id = ? AND original_json IS NOT NULL');
  const takeCorrections = correctionTaker(journal);
  const takeEntries = entryTaker(journal);
  const takeFigures = figureTaker(journal);
  const remove = journal.prepare('DELETE FROM trades WHERE id = ?');
  for (const twin of twins) {
    // The trader's own corrections stay, with the figures that were measured for them.
    const keepsOwn = isEdited.get(twin.listedId) !== undefined;
    if (!keepsOwn) takeCorrections(twin);
    takeEntries(twin);
    if (!keepsOwn) takeFigures(twin);
    remove.run(twin.study.id);
  }
}
