import { expect, it } from 'vitest';
import { emptyTagFilter, isTradeFilter, type TradeFilter } from './tradeFilter';

const FILTER: TradeFilter = {
  date: { preset: 'week', anchor: '2024-06-03', from: '2024-06-01', to: '2024-06-03' },
  accounts: ['Sim1', 'Sim2'],
  symbols: ['ES', 'Micro E-mini'],
  side: 'long',
  type: 'real',
  tags: emptyTagFilter(),
};

const { noChecklist: _, ...lacking } = emptyTagFilter();

it.each([
  { name: 'a whole filter', changes: {}, valid: true },
  { name: 'a value range without ends', changes: { values: [{ name: 'RSI' }] }, valid: true },
  { name: 'an infinite end', changes: { values: [{ name: 'RSI', min: -Infinity }] }, valid: false },
  { name: 'an anchor without zeros', changes: { date: { ...FILTER.date, anchor: '2024-6-3' } }, valid: false },
  {
    name: 'a window past midnight',
    changes: { date: { ...FILTER.date, time: { from: '23:59', to: '00:00' } } },
    valid: true,
  },
  { name: 'a 24th hour', changes: { date: { ...FILTER.date, time: { from: '09:30', to: '24:00' } } }, valid: false },
  { name: 'a tag id of 0', changes: { tags: { ...emptyTagFilter(), strategies: [0] } }, valid: false },
  { name: 'a missing tag flag', changes: { tags: lacking }, valid: false },
])('$name: $valid', ({ changes, valid }) => {
  expect(isTradeFilter({ ...FILTER, ...changes })).toBe(valid);
});
