/*
 * Checks how trades are sorted, which sort a pressed column leads to and which stored sorts are
 * accepted. Four trades with ties and gaps serve all sorting cases, so changing a field of one can
 * shift the expected order of several. The review group adds a retired item and a gauge.
 */
import { expect, it } from 'vitest';
import { testTrade } from '../../../shared/stats/testTrade';
import type { TagGroup } from '../../../shared/trades/tags';
import type { StoredTrade } from '../../../shared/trades/trade';
import { pageResultUnit } from '../../journal/resultUnit';
import { isTradeSort, nextTradeSort, sortTradeRows } from './tradeSort';

/**
 * The sorting cases all run in dollars, even those by R, so that column has to work whatever unit
 * the page shows.
 */
const dollars = pageResultUnit('dollars', 'net');
const inR = pageResultUnit('r', 'net');

const review: TagGroup = {
  id: 7,
  kind: 'checklist',
  name: 'Review',
  singleChoice: false,
  tags: [
    { id: 1, groupId: 7, name: 'Held to plan', gaugeMax: null, lowerIsBetter: false, retired: true },
    { id: 2, groupId: 7, name: 'Patience', gaugeMax: 5, lowerIsBetter: false, retired: false },
  ],
};

/**
 * A risk of 100 makes R the result divided by 100: -50 gives -0.5. Passing null for `riskOverride`
 * replaces it, as `fields` is spread last.
 */
const trade = (fields: Partial<StoredTrade>) => testTrade({ riskOverride: 100, ...fields });

// Ids 4 and 2 have no stop, so no R; 3 and 1 share an entry time.
const trades = [
  trade({
    id: 4,
    entryTime: '2026-06-10T10:00:00.5',
    accountName: 'Sim10',
    grossPnl: 90,
    riskOverride: null,
    values: [{ name: 'rsi', value: 70 }],
  }),
  trade({
    id: 3,
    entryTime: '2026-06-10T10:00:00.25',
    accountName: 'Sim9',
    grossPnl: -50,
    symbol: 'NQ',
    tags: [{ tagId: 2, score: 4 }],
  }),
  trade({
    id: 1,
    entryTime: '2026-06-10T10:00:00.25',
    accountName: 'Sim9',
    grossPnl: 200.4,
    symbol: 'NQ',
    tags: [{ tagId: 1, score: null }],
  }),
  trade({
    id: 2,
    entryTime: '2026-06-09T10:00:00',
    accountName: 'Sim2',
    grossPnl: 10,
    riskOverride: null,
    values: [{ name: 'RSI', value: 30 }],
  }),
];

// Equal rows follow the direction too: 3 comes before 1 when descending and after it when
// ascending. Accounts show why numbers in texts matter, since plain text order would put Sim10
// before Sim2. By checklist, trade 1 has only a retired item and still precedes 4 and 2, which are
// given none; by id alone it would come last.
it.each([
  { name: 'by date, the higher id first', columnId: 'date', descending: true, expected: [4, 3, 1, 2] },
  { name: 'by date, the lower id first', columnId: 'date', descending: false, expected: [2, 1, 3, 4] },
  { name: 'by text, equal ones by id', columnId: 'symbol', descending: false, expected: [2, 4, 1, 3] },
  { name: 'by the numbers in texts', columnId: 'account', descending: false, expected: [2, 1, 3, 4] },
  { name: 'by result in dollars', columnId: 'net', descending: true, expected: [1, 4, 2, 3] },
  { name: 'by R, trades without one last and by id', columnId: 'r', descending: true, expected: [1, 3, 4, 2] },
  { name: 'by R, trades without one first and by id', columnId: 'r', descending: false, expected: [2, 4, 3, 1] },
  { name: 'by a value, whatever its case', columnId: 'value:rsi', descending: true, expected: [4, 2, 3, 1] },
  { name: 'by a checklist', columnId: 'checklist:7', descending: true, expected: [3, 1, 4, 2] },
  { name: 'by date where the column is gone', columnId: 'checklist:8', descending: false, expected: [2, 1, 3, 4] },
])('sorts $name', ({ columnId, descending, expected }) => {
  const rows = sortTradeRows(trades, { columnId, descending }, [review], dollars);
  expect(rows.map((row) => row.trade.id)).toEqual(expected);
});

it('keeps a row for as long as its trade and the settings stay', () => {
  const sort = { columnId: 'net', descending: true };
  const [best] = sortTradeRows(trades, sort, null, dollars);
  // `toBe` asks for the very same object, so a row rebuilt with equal contents would fail.
  expect(sortTradeRows(trades, sort, null, dollars)[0]).toBe(best);
  const [bestInR] = sortTradeRows(trades, sort, null, inR);
  expect(bestInR).toMatchObject({ unit: 'r', result: 2 }); // 200.40 of profit over a risk of 100, as shown
});

it('starts with the latest and the largest, and otherwise from A', () => {
  const byDate = { columnId: 'date', descending: true };
  // Pressing the column already sorted by turns its direction; another column starts with its own.
  expect(nextTradeSort(byDate, 'date')).toEqual({ columnId: 'date', descending: false });
  expect(nextTradeSort(byDate, 'net')).toEqual({ columnId: 'net', descending: true });
  // Columns of named values start ascending, unlike the date and the net result.
  expect(nextTradeSort(byDate, 'value:rsi')).toEqual({ columnId: 'value:rsi', descending: false });
});

it.each([
  ['date', true],
  ['checklist:12', true],
  ['value:any name', true],
  ['checklist:x', false],
  ['pnl', false],
])('a stored sort by %s is valid: %s', (columnId, valid) => {
  // Only the form of the id is judged: checklist 12 exists nowhere here and passes. A missing
  // checklist is dealt with when sorting, which then goes by date.
  expect(isTradeSort({ columnId, descending: true })).toBe(valid);
});
