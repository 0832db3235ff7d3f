import type { LostJournal } from '../../../shared/settings/backup';
import { SCHEMA_VERSION } from '../../store/database';
import { hasTrades } from '../../store/trades/hasTrades';
import { journalPaths } from './applyStagedRestore';
import { readBackups, type StoredBackup } from './backupFolder';
import { type JournalPlace, lookForBackups } from './ownBackups';
import { lastPutAside } from './putAside';
import { isKnownDamaged } from './stageRestore';

/** Looks for what brings back the journal that was there before this one; null when this one has trades of its own. */
export async function findLostJournal(place: JournalPlace): Promise<LostJournal | null> {
  if (hasTrades(place.journal)) return null;
  const { backups, found, problem } = await lookForBackups(place, readBackups);
  const backup = backups.find(isWorthRestoring);
  const aside = lastPutAside(journalPaths(place.folders.data).database);
  // A backup made since then tells of a later journal, which was lost in another way.
  const isLast = aside !== undefined && !(backup && Date.parse(backup.createdAt) > aside.at);
  return {
    backup: backup ? { name: backup.name, createdAt: backup.createdAt, trades: backup.trades } : null,
    found,
    keptAs: isLast ? aside.name : null,
    problem,
  };
}

/** What was replaced by a restore is there for the trader who wants it back, but it isn't what he went on with. */
function isWorthRestoring(backup: StoredBackup): boolean {
  const { kind, trades, schemaVersion } = backup;
  return trades > 0 && kind !== 'before-restore' && schemaVersion <= SCHEMA_VERSION && !isKnownDamaged(backup);
}
