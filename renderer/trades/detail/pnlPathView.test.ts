/*
 * Checks the zoom's time ranges, the cutting of a path to a range, and the texts for missing
 * prices. Times are written and compared as UTC clock readings, so the results don't depend on the
 * zone of the machine.
 */
import { expect, it } from 'vitest';
import type { PnlPathPoint } from '../../../shared/trades/excursions';
import { gapText, lastZoomStep, missingText, pathWithin, shownRange, timeOfDay } from './pnlPathView';

const at = (clock: string) => Date.parse(`2026-06-09T${clock}Z`);
/**
 * Every result is 0, as only the times matter to these tests.
 */
const line = (...clocks: string[]): PnlPathPoint[] => clocks.map((clock) => [at(clock), 0]);

// Steps count from 0, the whole path. In the first row step 1 shows 60 % of 50 minutes, which is
// 30, centred from 10:10 to 10:40. In the third, 60 % of 62 minutes is 37:12; centred it would
// start at 10:12:24, after the exit, so it starts at the entry.
it.each([
  { name: 'the middle', exit: '10:50:00', end: '10:50:00', step: 1, shown: ['10:10:00', '10:40:00'] },
  { name: 'the innermost', exit: '10:50:00', end: '10:50:00', step: 4, shown: ['10:22:30', '10:27:30'] },
  {
    name: 'a short trade held on for an hour',
    exit: '10:02:00',
    end: '11:02:00',
    step: 1,
    shown: ['10:00:00', '10:37:12'],
  },
  // A tenth of 100 minutes would lie from 10:45 to 10:55, after the exit.
  {
    name: 'the end of a trade longer than the view',
    exit: '10:30:00',
    end: '11:40:00',
    step: 4,
    shown: ['10:20:00', '10:30:00'],
    last: 4,
  },
  // 1.5 % of 100 minutes.
  { name: 'a scalp', exit: '10:01:00', end: '11:40:00', step: 6, shown: ['10:00:00', '10:01:30'], last: 6 },
  // 4 % of 100 minutes would be less than the trade.
  {
    name: 'the whole of a short trade',
    exit: '10:05:00',
    end: '11:40:00',
    step: 5,
    shown: ['10:00:00', '10:05:00'],
    last: 5,
  },
])('zooms in on $name', ({ exit, end, step, shown, last }) => {
  const path = { points: line('10:00:00', exit), after: line(exit, end) };
  const range = shownRange(path, step);
  expect([range.from, range.to].map(timeOfDay)).toEqual(shown);
  if (last !== undefined) expect(lastZoomStep(path)).toBe(last);
});

it('leaves out of a view what lies beyond the nearest points', () => {
  const clocks = ['10:00:00', '10:01:00', '10:02:00', '10:03:00', '10:04:00', '10:05:00', '10:06:00'];
  const path = { points: line(...clocks), markers: [], after: line('10:06:00', '10:07:00') };
  // The view cuts between points, so 10:01 and 10:04 stay as the outer ends of the lines that
  // cross its edges. 10:00 and 10:05 go, as does the whole line after the exit.
  const { points, after } = pathWithin(path, { from: at('10:01:30'), to: at('10:03:30') });
  expect(points.map(([time]) => timeOfDay(time))).toEqual(clocks.slice(1, 5));
  expect(after).toEqual([]);
});

it('tells the trader which prices a file has', () => {
  const gap = { from: at('09:41:07'), to: at('09:58:32') };
  // Seconds are dropped, not rounded: 09:58:32 reads 09:58.
  expect(gapText(gap)).toBe('This trade: 9 Jun 2026 09:41 to 9 Jun 2026 09:58.');
  expect(gapText({ ...gap, file: 'MNQM26.scid', first: at('10:00:00'), last: at('16:00:00') })).toBe(
    'This trade: 9 Jun 2026 09:41 to 9 Jun 2026 09:58. MNQM26.scid has prices from 9 Jun 2026 10:00 to 9 Jun 2026 16:00.',
  );
});

it.each([
  { name: 'no prices of that time', first: '10:00:00', says: /don't cover this trade's time/ },
  { name: 'other prices at that time', first: '09:00:00', says: /no prices at that time that match/ },
])('tells a file with $name', ({ first, says }) => {
  // The file ends well after the trade, so its start decides: from 10:00 it misses the entry at
  // 09:41:07, from 09:00 it spans the trade and the prices themselves must differ.
  const gap = { from: at('09:41:07'), to: at('09:58:32'), file: 'MNQM26.scid', first: at(first), last: at('16:00:00') };
  expect(missingText({ ok: false, reason: 'no-prices', gap })).toMatch(says);
});
