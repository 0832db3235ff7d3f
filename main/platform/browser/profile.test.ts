/*
 * Checks that preparing a profile removes a browser's lock only if it names another computer than
 * this one.
 */
import { mkdtempSync, readdirSync, rmSync, symlinkSync } from 'node:fs';
import { hostname, tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, it, onTestFinished } from 'vitest';
import { prepareProfile } from './profile';

it.skipIf(process.platform === 'win32').each([
  { name: 'drops the lock that the PC left under its former name', owner: 'former-name-4711', stays: false },
  { name: 'leaves the lock of a browser on this PC', owner: `${hostname()}-4711`, stays: true },
])('$name', ({ owner, stays }) => {
  const folder = mkdtempSync(join(tmpdir(), 'kestrune-profile-'));
  onTestFinished(() => rmSync(folder, { recursive: true }));
  // The link's target is mere text and leads to no file, so the check below lists the folder
  // instead of following the link.
  symlinkSync(owner, join(folder, 'SingletonLock'));
  prepareProfile(folder, 'off');
  expect(readdirSync(folder).includes('SingletonLock')).toBe(stays);
});
