/*
 * Checks how a date filter turns into bounds and a label, how it steps to the next period, which
 * month a calendar shows for it, and which week "this week" means at a given moment. The current
 * day is handed in as a fixed text or moment, so the results do not depend on when the tests run.
 */
import { expect, it } from 'vitest';
import { DEFAULT_TRADING_DAY, setTradingDay, type TradingDaySettings } from '../../../shared/time/tradingDay';
import { type WeekStart, weekKeyOf } from '../../../shared/time/weeks';
import type { DateFilter, DatePreset } from '../../../shared/trades/tradeFilter';
import { calendarMonth } from '../calendarMonth';
import { weekdayHeads, weekLabel } from '../dateLabels';
import { lookingBackFrom, todayIn } from '../localToday';
import { dateBounds, periodLabel, stepPeriod } from './period';

const TODAY = '2026-06-10';
/**
 * The custom range is backwards on purpose: 'custom' has to put it in order, and the other presets
 * have to ignore it.
 */
const period = (preset: DatePreset, anchor = TODAY): DateFilter => ({
  preset,
  anchor,
  from: '2026-06-20',
  to: '2026-06-08',
});

/**
 * A missing `from` or `to` means an open end, and a missing `start` leaves the choice to the
 * functions' own default.
 */
type Case = { date: DateFilter; start?: WeekStart; from?: string; to?: string; label: string };

// Sunday 14 June closes the Monday week of 8 to 14 June, which holds TODAY and so reads "This
// week". With weeks from Sunday it opens 14 to 20 June, which does not hold TODAY and is named by
// its first day.
it.each<Case>([
  { date: period('all'), label: 'All time' },
  { date: period('day'), from: TODAY, to: TODAY, label: 'Today' },
  { date: period('day', '2026-06-08'), from: '2026-06-08', to: '2026-06-08', label: '8 Jun 2026' },
  { date: period('week', '2026-06-14'), from: '2026-06-08', to: '2026-06-14', label: 'This week' },
  {
    date: period('week', '2026-06-14'),
    start: 'sunday',
    from: '2026-06-14',
    to: '2026-06-20',
    label: 'Week of 14 Jun 2026',
  },
  { date: period('week', '2026-06-13'), start: 'sunday', from: '2026-06-07', to: '2026-06-13', label: 'This week' },
  { date: period('month'), from: '2026-06-01', to: '2026-06-30', label: 'This month' },
  { date: period('month', '2024-02-10'), from: '2024-02-01', to: '2024-02-29', label: 'February 2024' },
  { date: period('year', '2025-03-01'), from: '2025-01-01', to: '2025-12-31', label: '2025' },
  { date: period('custom'), from: '2026-06-08', to: '2026-06-20', label: '8 Jun 2026 – 20 Jun 2026' },
])('$label: $from to $to', ({ date, start, from, to, label }) => {
  expect(dateBounds(date, start)).toEqual({ from, to });
  expect(periodLabel(date, TODAY, start)).toBe(label);
});

// Months and years land on their first day, so a step from 31 January gives 1 February and cannot
// run past the end of the shorter month. A custom range has no neighbour and stays.
it.each([
  { preset: 'day', anchor: '2026-03-01', step: -1, expected: '2026-02-28' },
  { preset: 'week', anchor: '2026-06-10', step: -1, expected: '2026-06-03' },
  { preset: 'month', anchor: '2026-01-31', step: 1, expected: '2026-02-01' },
  { preset: 'month', anchor: '2026-01-31', step: -1, expected: '2025-12-01' },
  { preset: 'year', anchor: '2026-06-10', step: 1, expected: '2027-01-01' },
  { preset: 'custom', anchor: '2026-06-10', step: 1, expected: '2026-06-10' },
] as const)('steps a $preset from $anchor to $expected', ({ preset, anchor, step, expected }) => {
  // Comparing whole filters also shows that `from` and `to` are left alone.
  expect(stepPeriod(period(preset, anchor), step)).toEqual(period(preset, expected));
});

// 'all' has no period, so the month comes from the second argument, 29 May. The current year shows
// today's month, a past year its December and a later one its January. The week of 1 July starts
// on 29 June and so shows June.
it.each([
  { date: period('all'), month: '2026-05' },
  { date: period('year'), month: '2026-06' },
  { date: period('year', '2026-03-05'), month: '2026-06' },
  { date: period('year', '2025-01-01'), month: '2025-12' },
  { date: period('year', '2027-01-01'), month: '2027-01' },
  { date: period('week', '2026-07-01'), month: '2026-06' },
  { date: period('custom'), month: '2026-06' },
])('shows $month on a calendar of the $date.preset of $date.anchor', ({ date, month }) => {
  expect(calendarMonth(date, '2026-05-29', TODAY, 'monday')).toBe(month);
});

// 14 June 2026 is a Sunday; the evening's session opens at 22:00 UTC.
it.each<{ name: string; at: string; zone?: string; rules?: Partial<TradingDaySettings>; weeks: [string, string] }>([
  { name: 'Saturday', at: '2026-06-13T16:00Z', weeks: ['2026-06-08', '2026-06-08'] },
  { name: 'Sunday', at: '2026-06-14T21:59Z', weeks: ['2026-06-08', '2026-06-15'] },
  { name: 'Sunday evening', at: '2026-06-14T22:00Z', weeks: ['2026-06-15', '2026-06-15'] },
  {
    name: "the futures day's Sunday",
    at: '2026-06-13T22:00Z',
    rules: { startMinute: 1080, startZone: 'market' },
    weeks: ['2026-06-08', '2026-06-15'],
  },
  {
    name: "the night of a morning start's Sunday",
    at: '2026-06-15T06:00Z',
    rules: { startMinute: 480 },
    weeks: ['2026-06-15', '2026-06-15'],
  },
  { name: 'Sunday in Tokyo', at: '2026-06-14T02:00Z', zone: 'Asia/Tokyo', weeks: ['2026-06-08', '2026-06-15'] },
  { name: 'Monday in Tokyo', at: '2026-06-14T15:00Z', zone: 'Asia/Tokyo', weeks: ['2026-06-15', '2026-06-15'] },
])('means by this week on $name that of $weeks, by the day it starts on', ({ at, zone, rules, weeks }) => {
  // The same moment can fall on different trading days, so each row sets its own rules and zone. A
  // start minute of 1080 is 18:00, and 480 is 08:00.
  setTradingDay({ ...DEFAULT_TRADING_DAY, ...rules }, zone ?? 'America/New_York');
  // In the order of the pair in `weeks`: first the week meant when weeks start on Monday, then the
  // one meant when they start on Sunday.
  const starts = ['monday', 'sunday'] as const;
  const anchors = starts.map((start) => todayIn('week', start, new Date(at)));
  // The chosen week stays the same one when weeks start on another day.
  for (const start of starts) expect(anchors.map((anchor) => weekKeyOf(anchor, start))).toEqual(weeks);
  // Looking back agrees with the Monday reading: on Sunday 14 June it is still the week of 8 June.
  expect(weekKeyOf(lookingBackFrom(new Date(at)))).toBe(weeks[0]);
});

it('writes a week with month and year only where its ends differ', () => {
  expect([weekLabel('2026-06-08'), weekLabel('2026-06-29'), weekLabel('2026-12-28')]).toEqual([
    '8 – 14 June 2026',
    '29 June – 5 July 2026',
    '28 December 2026 – 3 January 2027',
  ]);
  // The week is passed by its Monday, so a start on Sunday moves both ends back by one day, from 1
  // June to 31 May.
  expect(weekLabel('2026-06-01', 'sunday')).toBe('31 May – 6 June 2026');
  expect(weekdayHeads('sunday', true).join(' ')).toBe('Sun Mon Tue Wed Thu Fri Sat');
  // Without the weekend Sunday drops out, and the row begins with Monday despite the Sunday start.
  expect(weekdayHeads('sunday', false).join(' ')).toBe('Mon Tue Wed Thu Fri');
});
