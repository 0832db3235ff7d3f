/*
 * Checks how the page's date filter and a single period work on each other. The tables cover the
 * filter and name of one period's report, whether the filter cuts the period, the texts shown
 * where there is no further period, and whether a period is still running. Each case gives just
 * the date fields that matter and the test fills in the rest.
 */
import { expect, it } from 'vitest';
import type { PeriodKind } from '../../shared/edge/periodSummaries';
import type { WeekStart } from '../../shared/time/weeks';
import { type DateFilter, emptyTagFilter, type TradeFilter } from '../../shared/trades/tradeFilter';
import { periodLabel } from '../journal/filter/period';
import { endTexts, isCut, isRunning, reportFilter } from './reportFilter';

/**
 * A Thursday, and the anchor of the filters below unless a case sets another date.
 */
const day = '2025-04-10';

// Where filter and period overlap in part, the label shows the common days: the week from Monday
// 31 March keeps 1 to 6 April under an April filter, and the one from Sunday 30 March keeps 1 to 5
// April. The custom case has its ends reversed on purpose and still has to read 3 to 20 April.
it.each<{ page: Partial<DateFilter>; key: string; kind: PeriodKind; weekStart?: WeekStart; label: string }>([
  { page: { preset: 'all' }, key: '2024-02', kind: 'month', label: 'February 2024' },
  { page: { preset: 'year' }, key: '2025-04-07', kind: 'week', label: 'Week of 7 Apr 2025' },
  { page: { preset: 'month' }, key: '2025-04', kind: 'month', label: 'April 2025' },
  { page: { preset: 'month' }, key: '2025-03-31', kind: 'week', label: '1 Apr 2025 – 6 Apr 2025' },
  { page: { preset: 'month' }, key: '2025-03-31', kind: 'week', weekStart: 'sunday', label: '1 Apr 2025 – 5 Apr 2025' },
  {
    page: { preset: 'custom', from: '2025-04-20', to: '2025-04-03' },
    key: '2025-04',
    kind: 'month',
    label: '3 Apr 2025 – 20 Apr 2025',
  },
  { page: { preset: 'day' }, key: '2025-04', kind: 'month', label: '10 Apr 2025' },
])(
  'names the report of $key under a filter by $page.preset "$label"',
  ({ page, key, kind, weekStart = 'monday', label }) => {
    // The case's fields are spread last so that they replace the defaults.
    const filter: TradeFilter = {
      date: { preset: 'all', anchor: day, from: day, to: day, ...page },
      accounts: ['Live'],
      symbols: [],
      side: 'all',
      type: 'all',
      tags: emptyTagFilter(),
    };
    const { date, accounts } = reportFilter(filter, key, kind, weekStart);
    expect(periodLabel(date, '2026-01-01', weekStart)).toBe(label);
    // Narrowing the dates must leave the other filters as they were.
    expect(accounts).toEqual(['Live']);
  },
);

// May 2025 begins on a Thursday; 7 April is a Monday.
it.each<{ page: Partial<DateFilter>; key: string; kind: PeriodKind; cut: boolean }>([
  { page: { preset: 'all' }, key: '2025-04', kind: 'month', cut: false },
  { page: { preset: 'week' }, key: '2025-05', kind: 'month', cut: true },
  { page: { preset: 'month' }, key: '2025-04-28', kind: 'week', cut: true },
  { page: { preset: 'custom', from: '2025-04-07', to: '2025-04-11' }, key: '2025-04-07', kind: 'week', cut: false },
  { page: { preset: 'custom', from: '2025-05-01', to: '2025-05-14' }, key: '2025-05', kind: 'month', cut: false },
  { page: { preset: 'custom', from: '2025-05-01', to: '2025-05-13' }, key: '2025-05', kind: 'month', cut: true },
  { page: { preset: 'custom', from: '2025-05-02', to: '2025-05-31' }, key: '2025-05', kind: 'month', cut: true },
])('a filter by $page cuts the $kind $key on 14 May: $cut', ({ page, key, kind, cut }) => {
  // A Wednesday. Later days can't have trades yet, so a filter ending on 14 May doesn't cut May,
  // while one ending on the 13th does.
  const today = '2025-05-14';
  const date: DateFilter = { preset: 'all', anchor: today, from: today, to: today, ...page };
  // Weekends don't count: a filter from 7 to 11 April leaves out just Saturday and Sunday of its
  // week and isn't a cut. One from 2 May misses Thursday the 1st and is.
  expect(isCut(date, key, kind, 'monday', today)).toBe(cut);
});

// An April filter ends on the 30th. On 10 April that is still ahead, so nothing newer is being
// hidden; on 1 May it is past, and the filter becomes the reason.
it.each<{ page: Partial<DateFilter>; today: string; oldest: string; newest: string }>([
  { page: { preset: 'all' }, today: day, oldest: 'This is the oldest month', newest: 'This is the newest month' },
  {
    page: { preset: 'month' },
    today: day,
    oldest: 'The filter shows only April 2025',
    newest: 'This is the newest month',
  },
  {
    page: { preset: 'month' },
    today: '2025-05-01',
    oldest: 'The filter shows only April 2025',
    newest: 'The filter shows only April 2025',
  },
])('says on $today why a filter by $page has no older and no newer month', ({ page, today, ...ends }) => {
  // The rest of the case holds exactly the two expected texts, so the whole answer is compared.
  expect(endTexts({ preset: 'all', anchor: day, from: day, to: day, ...page }, 'month', 'monday', today)).toEqual(ends);
});

// The last day still counts as running: the week from Monday 12 May runs through Sunday the 18th
// and is over on the 19th.
it.each([
  { key: '2025-05', kind: 'month', today: '2025-05-31', running: true },
  { key: '2025-05', kind: 'month', today: '2025-06-01', running: false },
  { key: '2025-05-12', kind: 'week', today: '2025-05-18', running: true },
  { key: '2025-05-12', kind: 'week', today: '2025-05-19', running: false },
] as const)('the $kind $key still runs on $today: $running', ({ key, kind, today, running }) => {
  expect(isRunning(key, kind, 'monday', today)).toBe(running);
});
