import {
  type BackupInfo,
  type BackupKind,
  type BackupState,
  FOLDER_MISSING,
  isSafetyCopy,
  type LastRestore,
  RESTORE_PROBLEM,
} from '../../../shared/settings/backup';
import { formatTimestamp, plural } from '../../../shared/values/format';

export const KIND_LABEL: Record<BackupKind, string> = {
  manual: 'Backed up by you',
  daily: 'Daily backup',
  'before-restore': 'Saved before a restore',
  'before-change': 'Saved before a change',
};

/** Of the backups, newest first, as the card lists them. */
export function lastBackupText(backups: readonly BackupInfo[]): string {
  const last = lastBackup(backups);
  return last ? `Last backup: ${formatTimestamp(last.createdAt)}.` : 'No backups yet.';
}

/** Says that the last backup went without screenshots; null when it has them all. */
export function missingText(backups: readonly BackupInfo[]): string | null {
  const missing = lastBackup(backups)?.missingScreenshots ?? 0;
  return missing === 0 ? null : `The last backup ${wentWithout(missing)} See Settings → Screenshots.`;
}

export function restoredText({ at, backedUpAt, missingScreenshots = 0 }: LastRestore): string {
  const restored = `Your journal was restored from the backup of ${formatTimestamp(backedUpAt)}, on ${formatTimestamp(at)}.`;
  return missingScreenshots === 0 ? restored : `${restored} It ${wentWithout(missingScreenshots)}`;
}

function wentWithout(missing: number): string {
  return `went without ${plural(missing, 'screenshot: its file is', 'screenshots: their files are')} missing or can’t be read.`;
}

function lastBackup(backups: readonly BackupInfo[]): BackupInfo | undefined {
  return backups.find(({ kind }) => !isSafetyCopy(kind));
}

type Look = Pick<BackupState, 'found' | 'problem' | 'backups'>;

/** What is wrong with the backups; `message` answers what the trader last asked of them. */
export function shownProblem({ found, problem, backups }: Look, message: string | null): string | null {
  if (!found) return FOLDER_MISSING;
  // It answered the trader while the folder was missing.
  if (message === FOLDER_MISSING) return missingText(backups);
  return message ?? problemText(problem) ?? missingText(backups);
}

export function problemText(problem: string | null): string | null {
  if (problem === null || problem === RESTORE_PROBLEM) return problem;
  return `Last automatic backup failed: ${problem}`;
}
