import { expect, it } from 'vitest';
import { neighbourDays } from './neighbourDays';

const days = ['2026-06-03', '2026-06-05', '2026-06-07'];

it.each([
  { day: '2026-06-03', previous: undefined, next: '2026-06-05' },
  { day: '2026-06-07', previous: '2026-06-05', next: undefined },
  // A session opened on an empty day leads to the nearest ones.
  { day: '2026-06-06', previous: '2026-06-05', next: '2026-06-07' },
])('steps from $day to $previous and $next', ({ day, previous, next }) => {
  expect(neighbourDays(days, day)).toEqual({ previous, next });
});
