/*
 * Checks the sentences shown about backups: which one counts as the last, what it or a restore
 * went without, and which of several problems is shown. The functions under test take the first
 * backup that is no safety copy and compare no dates, so the order of each array decides the
 * result.
 */
import { expect, it } from 'vitest';
import {
  type BackupInfo,
  type BackupKind,
  type BackupState,
  DEFAULT_BACKUP_SETTINGS,
  FOLDER_MISSING,
  RESTORE_PROBLEM,
} from '../../../shared/settings/backup';
import { lastBackupText, missingText, problemText, restoredText, shownProblem } from './backupTexts';

function made(kind: BackupKind, createdAt: string): BackupInfo {
  return { name: createdAt, kind, createdAt, trades: 1, schemaVersion: 1, sizeBytes: 1, missingScreenshots: 0 };
}

it('counts no safety copy as the last backup', () => {
  const safety = made('before-restore', '2026-06-10T12:00:00Z');
  expect(lastBackupText([safety])).toBe('No backups yet.');
  // Month 5 is June, and the time is local midnight, so a formatter working in local time gives 8
  // Jun in any time zone.
  const onTheEighth = made('daily', new Date(2026, 5, 8).toISOString());
  expect(lastBackupText([safety, onTheEighth])).toMatch(/^Last backup: 8 Jun 2026/);
});

it('says what the last backup went without, whatever others had', () => {
  const lacking = { ...made('daily', '2026-06-08T12:00:00Z'), missingScreenshots: 40 };
  const whole = made('manual', '2026-06-09T12:00:00Z');
  // The lacking backup is a day older, yet it stands first and so counts as the last.
  expect(missingText([lacking, whole])).toContain('went without 40 screenshots: their files are missing');
  expect(missingText([whole, lacking])).toBeNull();
});

it('says what the last restore went without', () => {
  const restore = { at: '2026-06-09T12:00:00Z', backedUpAt: '2026-06-08T12:00:00Z' };
  expect(restoredText(restore)).not.toContain('without');
  expect(restoredText({ ...restore, missingScreenshots: 1 })).toContain(
    'went without 1 screenshot: its file is missing',
  );
});

it('tells a restore that failed from a backup that did', () => {
  expect(problemText(RESTORE_PROBLEM)).toBe(RESTORE_PROBLEM);
  expect(problemText('The drive is full.')).toBe('Last automatic backup failed: The drive is full.');
});

// A missing folder wins over any message. Once it is found, the old complaint is dropped, and with
// no backups nothing replaces it.
it.each([
  { name: 'whatever failed before', found: false, message: 'The drive is full.', expected: FOLDER_MISSING },
  { name: 'no longer than it is so', found: true, message: FOLDER_MISSING, expected: null },
])('complains of a missing folder, $name', ({ found, message, expected }) => {
  const settings = { ...DEFAULT_BACKUP_SETTINGS, folder: 'E:\\' };
  const state: BackupState = { settings, folder: 'E:\\', found, backups: [], lastRestore: null, problem: message };
  expect(shownProblem(state, message)).toBe(expected);
});
