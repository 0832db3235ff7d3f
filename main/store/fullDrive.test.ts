import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { setFullDriveNotifier, tellFullDrive, tellFullDriveOnce } from './fullDrive';
import { fillJournal, openTestJournal } from './testJournal';

const drive = vi.hoisted(() => ({ free: 0 }));
vi.mock('node:fs', async (importOriginal) => ({
  ...(await importOriginal<typeof import('node:fs')>()),
  statfsSync: () => ({ bavail: drive.free, bsize: 1000 }),
}));

let told: boolean[];
let full: unknown;
beforeEach(() => {
  vi.useFakeTimers();
  drive.free = 0;
  told = [];
  const journal = openTestJournal();
  setFullDriveNotifier(journal, (isFull) => told.push(isFull));
  fillJournal(journal);
  try {
    journal.exec('CREATE TABLE more (text)');
  } catch (error) {
    full = error;
  }
});
afterEach(() => void vi.useRealTimers());

const look = () => vi.advanceTimersByTimeAsync(2000);

it('tells of a full drive until somebody has made room, however the free bytes come and go', async () => {
  // A large import may fail while there is room for other things, which then fill the drive.
  drive.free = 3000;
  tellFullDrive(full);
  for (const free of [3900, 200, 1100]) {
    await look();
    drive.free = free;
  }
  await look();
  expect(told).toEqual([true]);
  drive.free = 1300;
  await look();
  expect(told).toEqual([true, false]);
  await look();
  expect(told).toEqual([true, false]);
});

it('says it again to whoever tries again, but not for work that does so by itself', async () => {
  tellFullDriveOnce(full);
  tellFullDriveOnce(full);
  expect(told).toEqual([true]);
  tellFullDrive(full);
  expect(told).toEqual([true, true]);
  drive.free = 5000;
  await look();
  tellFullDriveOnce(full);
  expect(told).toEqual([true, true, false, true]);
  drive.free = 10_000;
  await look();
});

it('passes over what has another cause, or another drive', () => {
  tellFullDrive(new Error('database or disk is full'));
  tellFullDrive(Object.assign(new Error('no space left on device'), { code: 'ENOSPC' }));
  expect(told).toEqual([]);
});
