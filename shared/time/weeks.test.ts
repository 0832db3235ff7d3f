import { expect, it } from 'vitest';
import { weekKeyOf } from './weeks';

it.each([
  { day: '2024-06-09', weekday: 'Sunday', monday: '2024-06-03', sunday: '2024-06-10' },
  { day: '2024-06-15', weekday: 'Saturday', monday: '2024-06-10', sunday: '2024-06-10' },
  { day: '2024-01-01', weekday: 'Monday', monday: '2024-01-01', sunday: '2024-01-01' },
  { day: '2025-01-01', weekday: 'Wednesday', monday: '2024-12-30', sunday: '2024-12-30' },
])('names the week of $weekday $day', ({ day, monday, sunday }) => {
  expect([weekKeyOf(day), weekKeyOf(day, 'sunday')]).toEqual([monday, sunday]);
});
