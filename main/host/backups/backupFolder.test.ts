/*
 * Checks on real temporary folders which backup folder a picked one stands for, and that a briefly
 * locked manifest doesn't hide its backup.
 */
import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { readFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { folderMeant, readBackups } from './backupFolder';
import { MANIFEST } from './backupManifest';

// The spies keep the real file functions working, yet let a test replace a single call.
vi.mock('node:fs/promises', { spy: true });

let drive = '';
beforeEach(() => {
  drive = mkdtempSync(join(tmpdir(), 'kestrune-drive-'));
});
afterEach(() => rmSync(drive, { recursive: true, force: true }));

function addBackup(folder: string): void {
  const backup = join(drive, folder);
  mkdirSync(backup, { recursive: true });
  // Without kind, createdAt and both whole numbers, readManifest answers null; the fields left out
  // here get their defaults.
  const manifest = { app: 'Kestrune', kind: 'daily', createdAt: '2024-11-05T12:00:00Z', schemaVersion: 1, trades: 1 };
  writeFileSync(join(backup, MANIFEST), JSON.stringify(manifest));
  // An empty file will do, since readBackups only asks whether the database exists.
  writeFileSync(join(backup, 'kestrune.db'), '');
}

const USUAL = join('Kestrune Backups', 'Kestrune 2024-11-05');
it.each([
  { name: 'the usual folder on the drive of another PC', backups: [USUAL], picked: '', meant: 'Kestrune Backups' },
  { name: 'the drive that has backups itself', backups: [USUAL, 'Kestrune 2024-11-06'], picked: '', meant: '' },
  { name: 'the folder around a backup', backups: [USUAL], picked: USUAL, meant: 'Kestrune Backups' },
  { name: 'a folder without any', backups: [], picked: 'Mine', meant: 'Mine' },
])('takes $name for the backup folder', async ({ backups, picked, meant }) => {
  mkdirSync(join(drive, 'Kestrune Backups'));
  for (const backup of backups) addBackup(backup);
  expect(await folderMeant(join(drive, picked))).toBe(join(drive, meant));
});

it('lists a backup that a virus scanner holds for a moment', async () => {
  addBackup('Kestrune 2024-11-05');
  // Only the first read fails, so a second try finds the manifest; without one, the list would be
  // empty.
  vi.mocked(readFile).mockRejectedValueOnce(Object.assign(new Error('resource busy or locked'), { code: 'EBUSY' }));
  expect(await readBackups(drive)).toHaveLength(1);
});
