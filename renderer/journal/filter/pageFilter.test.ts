/*
 * Checks that stored filters of older shapes are brought up to the present one, and which choices
 * may leave out part of a day's trades.
 */
import { expect, it } from 'vitest';
import { isTradeFilter } from '../../../shared/trades/tradeFilter';
import { cutsDays, emptyFilter, upgradeStoredFilter } from './pageFilter';

const { tags, ...withoutTags } = emptyFilter('2026-06-10');
/**
 * Without `strategyMatch` the filter is still accepted, as the upgrade fills in 'any'.
 */
const { strategyMatch: _, ...olderTags } = tags;
/**
 * Nothing fills in `checklistMatch`, so this one stays as it is and fails the check.
 */
const { checklistMatch: __, ...damagedTags } = tags;

it.each([
  { name: 'a filter from before tags', stored: withoutTags, valid: true },
  {
    name: 'one from before strategies could all be asked for',
    stored: { ...withoutTags, tags: olderTags },
    valid: true,
  },
  { name: 'a damaged one', stored: { ...withoutTags, tags: damagedTags }, valid: false },
  { name: 'no filter at all', stored: null, valid: false },
])('brings $name forward: $valid', ({ stored, valid }) => {
  const upgraded = upgradeStoredFilter(stored);
  expect(isTradeFilter(upgraded)).toBe(valid);
  if (valid) expect(upgraded).toEqual(emptyFilter('2026-06-10'));
});

// Account, type and period make a filter active but do not cut into a day; time of day, side and
// tags do.
it.each([
  { filter: { accounts: ['Live-1'], type: 'real' as const }, expected: false },
  { filter: { date: { ...withoutTags.date, preset: 'month' as const } }, expected: false },
  { filter: { date: { ...withoutTags.date, time: { from: '09:30', to: '11:00' } } }, expected: true },
  { filter: { side: 'long' as const }, expected: true },
  { filter: { tags: { ...tags, noChecklist: true } }, expected: true },
])('may leave out some trades of a day with $filter: $expected', ({ filter, expected }) => {
  expect(cutsDays({ ...emptyFilter('2026-06-10'), ...filter })).toBe(expected);
});
