import { backUp } from './backUp';
import { type BackupAttempt, tryBackup } from './backupProblem';
import { inBackupTurn } from './backupTurn';
import type { JournalPlace } from './ownBackups';

/** Makes a change once a safety copy is whole, and lets no other backup begin before it is done. */
export function backUpBeforeChange<Result>(
  place: JournalPlace,
  change: () => Result | Promise<Result>,
): Promise<BackupAttempt<Result>> {
  return inBackupTurn(async () => {
    const backup = await tryBackup(() => backUp(place, 'before-change'));
    return backup.ok ? { ok: true, value: await change() } : backup;
  });
}
