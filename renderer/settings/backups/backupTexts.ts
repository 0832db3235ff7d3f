import { type BackupInfo, type BackupKind, isSafetyCopy, RESTORE_PROBLEM } from '../../../shared/settings/backup';
import { formatTimestamp } from '../../../shared/values/format';

export const KIND_LABEL: Record<BackupKind, string> = {
  manual: 'Backed up by you',
  daily: 'Daily backup',
  'before-restore': 'Saved before a restore',
  'before-change': 'Saved before a change',
};

/** Of the backups, newest first, as the card lists them. */
export function lastBackupText(backups: readonly BackupInfo[]): string {
  const last = backups.find(({ kind }) => !isSafetyCopy(kind));
  return last ? `Last backup: ${formatTimestamp(last.createdAt)}.` : 'No backups yet.';
}

export function problemText(problem: string | null): string | null {
  if (problem === null || problem === RESTORE_PROBLEM) return problem;
  return `Last automatic backup failed: ${problem}`;
}
