/*
 * Checks under fake timers that `onceSetUp` holds its callback back while the journal is new, and
 * how each way out of the waiting ends: with one call, or with none once the journal is closed.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import type { Journal } from '../store/database';
import { markSetupDone } from '../store/settings';
import { openTestJournal, saveTestTrade } from '../store/testJournal';
import { onceSetUp } from './onceSetUp';

let journal: Journal;
beforeEach(() => {
  journal = openTestJournal();
  vi.useFakeTimers();
});
afterEach(() => void vi.useRealTimers());

it.each<{ name: string; change: (journal: Journal) => void; times: number }>([
  { name: 'the setup is done', change: (now) => markSetupDone(now), times: 1 },
  { name: 'there are trades', change: (now) => void saveTestTrade(now), times: 1 },
  { name: 'the journal proves damaged', change: (now) => void now.exec('DROP TABLE app_settings'), times: 1 },
  { name: 'the journal is closed, which is too late', change: (now) => void now.close(), times: 0 },
])('waits until $name', async ({ change, times }) => {
  const next = vi.fn();
  const waiting = onceSetUp(journal, next);
  // Many looks pass in this minute, one every 500 ms, and none may end the waiting.
  await vi.advanceTimersByTimeAsync(60_000);
  expect(next).not.toHaveBeenCalled();
  change(journal);
  // Long enough for the next look, which is at most 500 ms away.
  await vi.advanceTimersByTimeAsync(1000);
  await waiting;
  expect(next).toHaveBeenCalledTimes(times);
});
