/*
 * Runs the update schedule on a fake clock and counts its checks through one continuous timeline.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { startUpdateSchedule } from './updateSchedule';

const MINUTE = 60_000;

beforeEach(() => {
  vi.useFakeTimers();
  // A bare event target will do, as the schedule only adds and removes a focus listener on it.
  vi.stubGlobal('window', new EventTarget());
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

it('checks after 10 seconds, on coming back after a while, and every hour until it is stopped', () => {
  const check = vi.fn();
  const stop = startUpdateSchedule(check);
  const comeBackAfter = (minutes: number): void => {
    vi.advanceTimersByTime(minutes * MINUTE);
    window.dispatchEvent(new Event('focus'));
  };

  vi.advanceTimersByTime(10_000);
  expect(check).toHaveBeenCalledTimes(1);
  comeBackAfter(5);
  expect(check).toHaveBeenCalledTimes(1);
  // Now 25 minutes since the last check, past the 15 that a focus check needs.
  comeBackAfter(20);
  expect(check).toHaveBeenCalledTimes(2);
  vi.advanceTimersByTime(35 * MINUTE); // an hour and ten seconds after the start
  expect(check).toHaveBeenCalledTimes(3);

  stop();
  // Long enough for two hourly checks and a focus check, had any timer or listener survived.
  comeBackAfter(120);
  expect(check).toHaveBeenCalledTimes(3);
});
