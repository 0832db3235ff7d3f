/*
 * Checks that `filterMeaning` gives equal texts to filters that ask for the same, even when they
 * were chosen on different days or differ in a setting without effect.
 */
import { expect, it } from 'vitest';
import { emptyTagFilter } from '../../../shared/trades/tradeFilter';
import { filterMeaning } from './filterMeaning';
import { emptyFilter } from './pageFilter';

// 14 June 2026 is a Sunday.
it.each([
  { preset: 'all', again: '2026-07-01', isSame: true },
  { preset: 'week', again: '2026-06-14', isSame: true },
  { preset: 'week', again: '2026-06-15', isSame: false },
  { preset: 'month', again: '2026-06-30', isSame: true },
  { preset: 'day', again: '2026-06-11', isSame: false },
] as const)('asks for the same by $preset chosen on 10 June and on $again: $isSame', ({ preset, again, isSame }) => {
  // The two filters differ only in their dates, which count through the period they lead to. The
  // week of 10 June ends on 14 June, so 15 June gives another text.
  const [first, second] = ['2026-06-10', again].map((today) => {
    const filter = emptyFilter(today);
    return filterMeaning({ ...filter, date: { ...filter.date, preset } }, 'monday');
  });
  expect(first === second).toBe(isSame);
});

it.each([
  { chosen: [], isSame: true },
  { chosen: [4], isSame: true },
  { chosen: [4, 5], isSame: false },
])('asks for the same by all and by any of the strategies $chosen: $isSame', ({ chosen, isSame }) => {
  // Below two strategies the match mode is written as false, so both texts agree.
  const [all, any] = (['all', 'any'] as const).map((strategyMatch) =>
    filterMeaning({ ...emptyFilter(''), tags: { ...emptyTagFilter(), strategies: chosen, strategyMatch } }, 'monday'),
  );
  expect(all === any).toBe(isSame);
});
