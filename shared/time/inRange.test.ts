/*
 * Checks that a range holds its first minute but not its end, also across midnight, and that one
 * with equal ends holds nothing.
 */
import { expect, it } from 'vitest';
import { inRange } from './inRange';

it.each([
  { range: { from: 570, to: 720 }, inside: [570, 719], outside: [569, 720] },
  { range: { from: 1080, to: 180 }, inside: [1080, 1395, 0, 179], outside: [180, 1079] }, // past midnight
  { range: { from: 600, to: 600 }, inside: [], outside: [599, 600, 601] },
])('$range.from to $range.to', ({ range, inside, outside }) => {
  expect(inside.every((minute) => inRange(minute, range))).toBe(true);
  expect(outside.some((minute) => inRange(minute, range))).toBe(false);
});
