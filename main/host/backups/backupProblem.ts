import { FOLDER_MISSING, RESTORE_PROBLEM } from '../../../shared/settings/backup';
import { isRecord } from '../../../shared/values/checks';
import { isDriveFull } from '../../store/isDriveFull';

let problem: string | null = null;

/** What went wrong with the last backup, in words for the trader; null when it went well. */
export function backupProblem(): string | null {
  return problem;
}

export function forgetProblem(): void {
  problem = null;
}

export type BackupAttempt<Value> = { ok: true; value: Value } | { ok: false; message: string };

/** Runs a piece of backup work; a failure is logged, remembered and answered in words for the trader. */
export async function tryBackup<Value>(work: () => Promise<Value>): Promise<BackupAttempt<Value>> {
  try {
    return { ok: true, value: await work() };
  } catch (error) {
    return { ok: false, message: backupFailed(error) };
  }
}

/** The page has been told already that all is well when a backup takes the journal's place, so it reads this later. */
export function restoreFailed(error: unknown): void {
  console.error('Restoring the backup failed', error);
  problem = RESTORE_PROBLEM;
}

/** Logs and remembers a failure, and words it for the trader. */
export function backupFailed(error: unknown): string {
  console.error('Backup failed', error);
  problem = describe(error);
  return problem;
}

function describe(error: unknown): string {
  if (isDriveFull(error)) return 'The backup folder’s drive is full.';
  switch (isRecord(error) ? error.code : undefined) {
    case 'EACCES':
    case 'EPERM':
      return 'Windows blocked Kestrune from writing to the backup folder. Choose another folder, or allow Kestrune in Windows Security → Ransomware protection.';
    case 'ENOENT':
      return FOLDER_MISSING;
    default:
      return 'Something went wrong while backing up.';
  }
}
