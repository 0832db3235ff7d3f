/*
 * Pins the wording of week titles: Monday 8 June 2026 belongs to a week that begins on the 7th
 * when weeks start on Sunday.
 */
import { expect, it } from 'vitest';
import { periodTitles } from './periodTexts';

it('calls a week by its first day, as the filter and the calendar do', () => {
  const { title } = periodTitles('week', 'monday');
  const { title: fromSunday, short } = periodTitles('week', 'sunday');
  expect([title('2026-06-08'), fromSunday('2026-06-08'), short('2026-06-08')]).toEqual([
    'Week of 8 Jun 2026',
    'Week of 7 Jun 2026',
    '7 Jun 2026',
  ]);
});
