/*
 * Checks on a fake clock when quietPage lets work begin. The helper looks one millisecond before
 * the given time and again at it, so each number is exact.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { notePageOpening, notePageRequest, quietPage } from './quietPage';

beforeEach(() => {
  vi.useFakeTimers();
});
afterEach(() => {
  vi.useRealTimers();
});

it('waits for the page to open and to ask nothing for a moment, but not for ever', async () => {
  const isQuietAfter = async (seconds: number) => {
    let isQuiet = false;
    void quietPage().then(() => {
      isQuiet = true;
    });
    await vi.advanceTimersByTimeAsync(seconds * 1000 - 1);
    expect(isQuiet).toBe(false);
    await vi.advanceTimersByTimeAsync(1);
    return isQuiet;
  };
  setTimeout(notePageOpening(), 20_000);
  expect(await isQuietAfter(20)).toBe(true);
  notePageRequest();
  expect(await isQuietAfter(1)).toBe(true);
  const requests = setInterval(notePageRequest, 50);
  // The last request is a second old by now, so without a fresh one quietPage would return at
  // once.
  await vi.advanceTimersByTimeAsync(50);
  expect(await isQuietAfter(2)).toBe(true);
  clearInterval(requests);
});
