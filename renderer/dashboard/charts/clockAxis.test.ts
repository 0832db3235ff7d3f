/*
 * Checks the bounds and label steps of the time axis, in minutes since midnight.
 */
import { expect, it } from 'vitest';
import { clockStep, clockSteps, hoursAround } from './clockAxis';

it.each([
  { name: 'one trade at 09:37', minutes: [577], axis: { min: 540, max: 600, interval: 60 } },
  { name: 'more than half a day', minutes: [970, 180], axis: { min: 180, max: 1020, interval: 120 } },
  { name: 'the last minute of a day', minutes: [1439], axis: { min: 1380, max: 1440, interval: 60 } },
  { name: 'no trades', minutes: [], axis: { min: 1440, max: 1500, interval: 60 } },
])('labels whole hours around $name', ({ minutes, axis }) => {
  expect(clockSteps(hoursAround(minutes.map((x) => ({ x }))))).toEqual(axis);
});

// 180 minutes make exactly 12 steps of 15, which is still allowed; 330 would make 22 and moves on
// to 30, and 1500 passes over 120 because that makes 12.5.
it('never labels more finely than quarters of an hour', () => {
  expect([5, 180, 330, 1500].map(clockStep)).toEqual([15, 15, 30, 180]);
});
