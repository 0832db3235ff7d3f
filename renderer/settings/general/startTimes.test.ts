/*
 * Checks the label and the help text of a start together, at the points where their wording
 * changes.
 */
import { expect, it } from 'vitest';
import { startHelp, startTimeLabel } from './startTimes';

// 690 and 720 sit either side of noon: 11:30 is told by the trades before it, 12:00 by those from
// it on. 1080 comes on both clocks, as 18:00 is the futures day only in New York time.
it.each([
  {
    startMinute: 0,
    startZone: 'platform' as const,
    label: '00:00 (midnight)',
    help: "Each trade counts on its calendar date in your platform's time.",
  },
  {
    startMinute: 690,
    startZone: 'market' as const,
    label: '11:30',
    help: 'Trades before 11:30 (New York time) count toward the day before.',
  },
  {
    startMinute: 720,
    startZone: 'market' as const,
    label: '12:00',
    help: 'Trades from 12:00 (New York time) on count toward the next day.',
  },
  {
    startMinute: 1080,
    startZone: 'market' as const,
    label: '18:00 (futures day)',
    help: 'Trades from 18:00 (New York time) on count toward the next day, like the futures day.',
  },
  {
    startMinute: 1080,
    startZone: 'platform' as const,
    label: '18:00',
    help: "Trades from 18:00 (your platform's time) on count toward the next day.",
  },
])('says what a day that starts at $label on the $startZone clock means', ({ startMinute, startZone, label, help }) => {
  expect(startTimeLabel(startMinute, startZone)).toBe(label);
  expect(startHelp({ startMinute, startZone })).toBe(help);
});
