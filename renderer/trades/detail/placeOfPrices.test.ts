import { expect, it } from 'vitest';
import { testTrade } from '../../../shared/stats/testTrade';
import { placeOfPrices } from './placeOfPrices';

const at = (clock: string) => Date.parse(`2026-06-09T${clock}Z`);

it.each([
  { last: '09:58:01', isHeld: true },
  { last: '09:58:00', isHeld: false },
  // The file goes on, but its prices are others.
  { last: '10:03:00', isHeld: false },
])('of a trade that ended at 10:03, where the price file ends at $last: $isHeld', ({ last, isHeld }) => {
  // Only the file's end varies: 09:58:01 is 4:59 before the exit and counts as just behind,
  // 09:58:00 is a full 5:00 and doesn't.
  const gap = { from: at('10:00:00'), to: at('10:03:00'), file: 'ESM26.scid', first: at('08:00:00'), last: at(last) };
  const place = placeOfPrices(testTrade(), { ok: false, reason: 'no-prices', gap });
  expect(place !== null).toBe(isHeld);
});
