import { randomUUID } from 'node:crypto';
import { whenFree } from '../../platform/fileSteps';
import { atOnce } from '../../store/atOnce';
import type { Journal } from '../../store/database';
import { getKnownBackups, setKnownBackups } from '../../store/settings';
import type { StoredBackup } from './backupFolder';

// A system image, or a copy on another PC, is the same journal in an older state. It doesn't know the backups that were
// made since, and so never takes those with later work for its own old ones.

/** Those of a journal's own backups that hold nothing later than it does. One without an id tells nothing else. */
export function knownAmong(journal: Journal, own: readonly StoredBackup[]): StoredBackup[] {
  const known = new Set(getKnownBackups(journal));
  return own.filter(({ id }) => id === null || known.has(id));
}

/** So many stay known that aren't in the backup folder: its drive may be away, or another folder chosen for a while. */
const MOST_ELSEWHERE = 1000;

/**
 * Gives a backup its id, right before the journal is copied: whoever has the copy knows it, too. Null where it can't be
 * noted, on a full drive say: the backup is worth more than its id.
 */
export async function noteBackup(journal: Journal, there: readonly StoredBackup[]): Promise<string | null> {
  const id = randomUUID();
  const idsThere = new Set(there.map((backup) => backup.id));
  const note = () => {
    const known = getKnownBackups(journal);
    const elsewhere = known.filter((other) => !idsThere.has(other)).slice(0, MOST_ELSEWHERE);
    setKnownBackups(journal, [id, ...known.filter((other) => idsThere.has(other)), ...elsewhere]);
  };
  try {
    await whenFree(() => atOnce(journal, note));
    return id;
  } catch (error) {
    console.error("The new backup can't be noted in the journal", error);
    return null;
  }
}
