/*
 * Pins the wording of postExitCourse around the end of the tracking window, and for a price that
 * never passed the exit.
 */
import { expect, it } from 'vitest';
import type { PostExit } from '../../../shared/trades/excursions';
import { postExitCourse } from './postExitText';

const now = Date.UTC(2026, 5, 9, 14);
const postExit: PostExit = { bestPrice: 5010, ticks: 8, dollars: 100, secondsToBest: 435, end: 'open', until: now };

// Tracking outlasts the window by two minutes: 90 s rounds up to 2 min, -119 s still gives the
// minimum of 1, and at -120 s isTracking turns false.
it.each([
  { left: 90, text: '7m 15s after exit · still tracking, 2 min left' },
  { left: 10, text: '7m 15s after exit · still tracking, 1 min left' },
  { left: -119, text: '7m 15s after exit · still tracking, 1 min left' },
  { left: -120, text: '7m 15s after exit · price data ends early' },
])('counts down an open window with $left seconds left', ({ left, text }) => {
  expect(postExitCourse({ ...postExit, until: now + left * 1000 }, now)).toBe(text);
});

it('names no time when price never went further', () => {
  expect(postExitCourse({ ...postExit, ticks: 0, end: 'cap' }, now)).toBe('time cap reached');
});
