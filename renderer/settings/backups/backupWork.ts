import { kestrune } from '../../../bridge/client';
import type { ChangeOutcome } from '../../../bridge/operations';
import type { BackupState } from '../../../shared/settings/backup';
import { nextTurn } from '../../kit/background/nextTurn';
import { longWork } from '../rows/longWork';

type Work = 'backup' | 'restore' | 'restarting';
export const backupWork = longWork<Work, string>();

export const RESTARTING = 'Restoring… Kestrune reloads in a moment.';

/** Makes a backup now; answers what there is since. */
export function backUpNow(): Promise<BackupState> {
  return run('backup', kestrune.backUpNow);
}

/** Puts a backup in the journal's place; the window is loaded anew in a moment, and until then nothing else may begin. */
export function restoreBackup(name: string): Promise<BackupState> {
  return run('restore', () => kestrune.restoreBackup(name), 'restarting');
}

async function run(
  work: Work,
  ask: () => Promise<ChangeOutcome<{ state: BackupState }>>,
  next: Work | null = null,
): Promise<BackupState> {
  backupWork.show({ work });
  let after: Work | null = null;
  try {
    await nextTurn();
    const outcome = await ask();
    if (outcome.ok) after = next;
    backupWork.show({ message: outcome.ok ? null : outcome.message });
    return outcome.state;
  } finally {
    backupWork.show({ work: after });
  }
}
