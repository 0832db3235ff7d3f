/*
 * Pins down where `consistencyOf` has to round: in the total, in the mean and when days are
 * compared.
 */
import { expect, it } from 'vitest';
import { consistencyOf } from './consistencyStats';

it('gives the best day no share of days that cancel out', () => {
  // In floating point 0.1 + 0.2 - 0.3 is a little above 0.
  const days = [0.1, 0.2, -0.3].map((result, place) => ({ day: `2025-03-0${place + 3}`, result }));
  expect(consistencyOf(days)).toMatchObject({ bestDay: days[1], averageDay: 0, bestDayShare: null });
});

it('averages the days to the cent that the calendar shows', () => {
  const days = [29.99, -30].map((result, place) => ({ day: `2025-03-0${place + 3}`, result }));
  // The mean is -0.01 / 2 = -0.005, less than the cent that can be shown.
  expect(consistencyOf(days).averageDay).toBe(0);
});

it('names the earliest of the days that are shown as equal', () => {
  const days = [1.968, 1.972, -0.501, -0.504].map((result, place) => ({ day: `2025-03-0${place + 3}`, result }));
  // To the cent the gains are both 1.97 and the losses both -0.50, so the earlier day of each pair
  // stands.
  expect(consistencyOf(days)).toMatchObject({ bestDay: days[0], worstDay: days[2] });
});
