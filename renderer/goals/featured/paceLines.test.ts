/*
 * Runs paceLines over a four-day period with a target of 400, changing just today and the running
 * result. The required line has points only while days remain after today, and the result has one
 * point for each day that isn't null.
 */
import { expect, it } from 'vitest';
import { paceLines } from './paceLines';

const days = ['2026-06-01', '2026-06-02', '2026-06-03', '2026-06-04'];

it.each([
  // 100 of 400 on the second day leaves 150 for each of the two days after it.
  { name: 'during the period', today: '2026-06-02', cumulative: [50, 100, null, null], required: [100, 250, 400] },
  { name: 'before it', today: '2026-05-31', cumulative: [null, null, null, null], required: [] },
  { name: 'on its last day', today: '2026-06-04', cumulative: [50, 100, 100, 300], required: [] },
  { name: 'after it', today: '2026-07-01', cumulative: [50, 100, 100, 300], required: [] },
])('leads from today to the target $name', ({ today, cumulative, required }) => {
  const lines = paceLines({ days, cumulative }, 400, today);
  expect(lines.required.map(([, value]) => value)).toEqual(required);
  // 400 spread evenly over four days adds 100 a day, wherever today falls.
  expect(lines.target.map(([, value]) => value)).toEqual([100, 200, 300, 400]);
  expect(lines.result).toHaveLength(cumulative.filter((value) => value !== null).length);
});
