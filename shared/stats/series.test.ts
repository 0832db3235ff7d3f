/*
 * Checks the two running series, which give one entry for each value they get.
 */
import { expect, it } from 'vitest';
import { drawdownSeries } from './drawdownSeries';
import { rollingAverage } from './rollingAverage';

// The first case runs through totals of 100, 50 and 80 below a high of 100, hence 0, -50 and -20.
it.each([
  { name: 'a fall and a part of the way back', results: [100, -50, 30], expected: [0, -50, -20] },
  { name: 'a loss at the start, whose high is 0', results: [-40, 10], expected: [-40, -30] },
  { name: 'no results', results: [], expected: [] },
])('draws down: $name', ({ results, expected }) => expect(drawdownSeries(results)).toEqual(expected));

// In the second full window the last 10 enters as the first 10 leaves, so the average stays.
it('averages the last values once there are enough', () => {
  expect(rollingAverage([10, 20, 60, 10], 3)).toEqual([null, null, 30, 30]); // 90 / 3, 90 / 3
  // Half cents round up, whatever the running sum has been through: 0.035, 0.005, -0.035.
  expect(rollingAverage([0.1, -0.03, 0.04, -0.11], 2)).toEqual([null, 0.04, 0.01, -0.03]);
});
