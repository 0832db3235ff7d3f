/*
 * Checks which trades a filter lets through, and how chosen tags are pruned. Each table row lays
 * its own parts over a filter that holds nothing back and over one base trade, then runs
 * `applyFilter` on that single trade. The trading-day rules and the symbol grouping are shared
 * settings that the filter reads on its own, so they are set before each test and not passed in.
 */
import { afterEach, beforeEach, expect, it } from 'vitest';
import { DEFAULT_TRADING_DAY, setTradingDay } from '../../../shared/time/tradingDay';
import { DEFAULT_SYMBOL_GROUPING, setSymbolGrouping } from '../../../shared/trades/symbolGrouping';
import type { StoredTrade } from '../../../shared/trades/trade';
import { emptyTagFilter, type TagFilter, type TradeFilter } from '../../../shared/trades/tradeFilter';
import { applyFilter } from './applyFilter';
import { emptyFilter } from './pageFilter';
import { pruneTagFilter, type TagKinds } from './tagFilter';

const TODAY = '2026-06-10';
const EMPTY = emptyFilter(TODAY);
const NEW_YORK = 'America/New_York';

const BREAKOUT = 1;
const PULLBACK = 2;
const RESTED = 3;
const HELD = 4;
const BIAS = 5;
/**
 * The filter looks a tag's list up here, since a trade stores only tag ids. RESTED and HELD are of
 * different kinds, yet both are chosen through the `checklist` part of a filter.
 */
const KINDS: TagKinds = new Map([
  [BREAKOUT, 'strategy'],
  [PULLBACK, 'strategy'],
  [RESTED, 'pretrade'],
  [HELD, 'checklist'],
  [BIAS, 'bias'],
]);

/**
 * The seconds matter: 10:30:59.500 must still pass a window that ends at 10:30, which works
 * because the time is cut to "10:30" before it is compared. The cast allows for the fields that
 * these tests do not need.
 */
const TRADE = {
  account: 'Live-1',
  symbol: 'MES',
  direction: 'long',
  isSim: false,
  entryTime: '2026-06-10T10:30:59.500',
  tags: [],
  values: [],
} as Partial<StoredTrade> as StoredTrade;

/**
 * Replaces the base trade's tags as a whole; the score plays no part in these cases.
 */
const tagged = (...ids: number[]) => ({ tags: ids.map((tagId) => ({ tagId, score: null })) });
const tags = (filter: Partial<TagFilter>) => ({ tags: { ...emptyTagFilter(), ...filter } });
/**
 * The preset stays 'all', so the clock time alone decides and no period is tested.
 */
const between = (from: string, to: string) => ({ date: { ...EMPTY.date, time: { from, to } } });
/**
 * Without `dates`, the anchor and both ends of the range are TODAY.
 */
const on = (preset: TradeFilter['date']['preset'], dates: Partial<TradeFilter['date']> = {}) => ({
  date: { ...EMPTY.date, preset, ...dates },
});

beforeEach(() => {
  // The day starts at 18:00, minute 1080. An entry at 23:30 on 14 June therefore counts for 15
  // June, while a time window still sees 23:30.
  setTradingDay({ ...DEFAULT_TRADING_DAY, startMinute: 18 * 60 }, NEW_YORK);
  // Puts MES under ES, which the rows on micros and their market rely on.
  setSymbolGrouping({ groupMicros: true });
});
// Other tests would otherwise inherit the grouping.
afterEach(() => setSymbolGrouping(DEFAULT_SYMBOL_GROUPING));

type Case = { name: string; filter: Partial<TradeFilter>; trade?: Partial<StoredTrade>; passes: boolean };

// A window of 22:00 to 02:00 has its start after its end, so either side is enough: 23:15 passes
// by the start, 02:01 fails both. A range of 70 to 30 is swapped, so the value 30 sits on its
// lower edge and passes; "rsi" finds "RSI", as case does not count. A missing value fails even a
// range without bounds. Checklist items must all be present by default, while `noStrategy` next to
// chosen strategies is an alternative to them.
it.each<Case>([
  { name: 'nothing chosen', filter: {}, passes: true },
  { name: 'another account', filter: { accounts: ['Live-2'] }, passes: false },
  { name: 'the other side', filter: { side: 'short' }, passes: false },
  { name: 'a real trade among sim trades', filter: { type: 'sim' }, passes: false },
  { name: 'a real trade among real trades', filter: { type: 'real' }, passes: true },

  { name: 'a micro under its market', filter: { symbols: ['ES'] }, passes: true },
  { name: 'a micro by its own name', filter: { symbols: ['MES'] }, passes: true },
  {
    name: 'the market when only the micro is chosen',
    filter: { symbols: ['MES'] },
    trade: { symbol: 'ES' },
    passes: false,
  },

  // Sunday evening belongs to Monday's trading day, but its clock reads 23:30.
  {
    name: 'an evening entry on the next day',
    filter: on('day', { anchor: '2026-06-15' }),
    trade: { entryTime: '2026-06-14T23:30:00' },
    passes: true,
  },
  {
    name: 'an evening entry in a range that ends before',
    filter: on('custom', { from: '2026-06-14', to: '2026-06-08' }),
    trade: { entryTime: '2026-06-14T23:30:00' },
    passes: false,
  },
  {
    name: 'an entry in a range given backwards',
    filter: on('custom', { from: '2026-06-14', to: '2026-06-08' }),
    passes: true,
  },
  {
    name: 'an entry in a range to the end of all days',
    filter: on('custom', { from: '2026-06-01', to: '9999-12-31' }),
    passes: true,
  },
  { name: 'the last minute of a time window', filter: between('10:00', '10:30'), passes: true },
  {
    name: 'a window past midnight, before it',
    filter: between('22:00', '02:00'),
    trade: { entryTime: '2026-06-14T23:15:00' },
    passes: true,
  },
  {
    name: 'a window past midnight, after its end',
    filter: between('22:00', '02:00'),
    trade: { entryTime: '2026-06-14T02:01:00' },
    passes: false,
  },

  {
    name: 'a range given backwards',
    filter: { values: [{ name: 'rsi', min: 70, max: 30 }] },
    trade: { values: [{ name: 'RSI', value: 30 }] },
    passes: true,
  },
  {
    name: 'a value below its range',
    filter: { values: [{ name: 'RSI', min: 30 }] },
    trade: { values: [{ name: 'RSI', value: 29.9 }] },
    passes: false,
  },
  { name: 'a missing value under an open range', filter: { values: [{ name: 'RSI' }] }, passes: false },

  {
    name: 'one of two strategies, any',
    filter: tags({ strategies: [BREAKOUT, PULLBACK] }),
    trade: tagged(PULLBACK),
    passes: true,
  },
  {
    name: 'one of two strategies, all',
    filter: tags({ strategies: [BREAKOUT, PULLBACK], strategyMatch: 'all' }),
    trade: tagged(PULLBACK),
    passes: false,
  },
  {
    name: 'no strategy where none is asked for',
    filter: tags({ noStrategy: true }),
    trade: tagged(HELD, BIAS),
    passes: true,
  },
  {
    name: 'a strategy where none is asked for',
    filter: tags({ noStrategy: true }),
    trade: tagged(BREAKOUT),
    passes: false,
  },
  {
    name: 'no strategy or both',
    filter: tags({ noStrategy: true, strategies: [BREAKOUT, PULLBACK], strategyMatch: 'all' }),
    trade: tagged(BREAKOUT, PULLBACK),
    passes: true,
  },
  {
    name: 'items of a pre-trade list and a checklist',
    filter: tags({ checklist: [RESTED, HELD] }),
    trade: tagged(HELD, RESTED, BREAKOUT),
    passes: true,
  },
  { name: 'one of two items', filter: tags({ checklist: [RESTED, HELD] }), trade: tagged(HELD), passes: false },
])('$name: $passes', ({ filter, trade, passes }) => {
  // The spreads are shallow: a row's `date` or `tags` replaces the whole part, which is why the
  // helpers above build complete ones.
  expect(applyFilter([{ ...TRADE, ...trade }], { ...EMPTY, ...filter }, KINDS)).toHaveLength(passes ? 1 : 0);
});

it('follows the first day of the week', () => {
  // 7 June 2026 is a Sunday, three days before the base trade.
  const sunday = { ...TRADE, entryTime: '2026-06-07T12:00:00' };
  // With `sundayAsMonday` on, the Sunday trade could count for Monday 8 June and pass in both
  // kinds of week, so the test would tell nothing.
  setTradingDay({ ...DEFAULT_TRADING_DAY, sundayAsMonday: false }, NEW_YORK);
  const week = { ...EMPTY, ...on('week') };
  // The week around 10 June runs from 8 to 14 June when it starts on Monday, and from 7 to 13 June
  // when it starts on Sunday.
  expect(applyFilter([sunday, TRADE], week, KINDS, 'monday')).toEqual([TRADE]);
  expect(applyFilter([sunday, TRADE], week, KINDS, 'sunday')).toEqual([sunday, TRADE]);
});

it('drops chosen tags that no list holds any more, and else leaves the filter the same record', () => {
  // Three ids have to go: 99 is in no list, HELD is no strategy, and BREAKOUT is no checklist
  // item.
  const filter = { ...EMPTY, ...tags({ strategies: [BREAKOUT, 99, HELD], checklist: [RESTED, BREAKOUT] }) };
  const pruned = pruneTagFilter(filter, KINDS);
  expect(pruned.tags).toEqual({ ...filter.tags, strategies: [BREAKOUT], checklist: [RESTED] });
  // `toBe` asks for the very same object, so that a comparison by reference sees no change when
  // nothing was dropped.
  expect(pruneTagFilter(pruned, KINDS)).toBe(pruned);
});
