import { expect, it } from 'vitest';
import type { PnlPathPoint } from '../../../shared/trades/excursions';
import { gapText, shownRange, timeOfDay } from './pnlPathView';

const at = (clock: string) => Date.parse(`2026-06-09T${clock}Z`);
const line = (...clocks: string[]): PnlPathPoint[] => clocks.map((clock) => [at(clock), 0]);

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
  },
])('zooms in on $name', ({ exit, end, step, shown }) => {
  const range = shownRange({ points: line('10:00:00', exit), after: line(exit, end) }, step);
  expect([range.from, range.to].map(timeOfDay)).toEqual(shown);
});

it('tells the trader which prices a file has', () => {
  const gap = { from: at('09:41:07'), to: at('09:58:32') };
  expect(gapText(gap)).toBe('This trade: 9 Jun 2026 09:41 to 9 Jun 2026 09:58.');
  expect(gapText({ ...gap, file: 'MNQM26.scid', first: at('10:00:00'), last: at('16:00:00') })).toBe(
    'This trade: 9 Jun 2026 09:41 to 9 Jun 2026 09:58. MNQM26.scid has prices from 9 Jun 2026 10:00 to 9 Jun 2026 16:00.',
  );
});
