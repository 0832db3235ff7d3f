import type { Journal } from '../database';
import { enrichFromStudy } from '../trades/enrichTrade';
import type { Twin } from './findTwins';
import { correctionTaker } from './takeCorrections';
import { entryTaker } from './takeEntries';
import { figureTaker } from './takeFigures';

/**
 * Makes one trade of each pair. The one from the Trades list stays, live if either was, and takes what the study and the
 * trader have given the other. Runs inside the caller's transaction.
 */
export function joinTwins(journal: Journal, twins: readonly Twin[]): void {
  const enrich = enrichFromStudy(journal);
  const takeCorrections = correctionTaker(journal);
  const takeEntries = entryTaker(journal);
  const takeFigures = figureTaker(journal);
  const remove = journal.prepare('DELETE FROM trades WHERE id = ?');
  for (const twin of twins) {
    const { study, listed } = twin;
    enrich({ ...listed, deleted: false }, study.reported);
    takeEntries(twin);
    // The trader's own corrections stay, with the figures that were measured for them.
    if (!listed.isEdited) {
      takeCorrections(twin);
      takeFigures(twin);
    }
    remove.run(study.id);
  }
}
