/*
 * Checks the path from trades to edges: the keys that dimensions give a trade, the groups made of
 * those keys, and the scores and rules that judge them. Most tests build small trades of their
 * own, while those on groups share TEST_JOURNAL and one list of dimensions. The trading day is set
 * once for all tests, and the symbol grouping, which one test changes, is put back after each.
 */
import { afterEach, beforeAll, describe, expect, it } from 'vitest';
import { TEST_JOURNAL } from '../stats/testJournal';
import { testTrade } from '../stats/testTrade';
import { DEFAULT_SESSIONS } from '../time/sessionTimes';
import { DEFAULT_TRADING_DAY, setTradingDay } from '../time/tradingDay';
import { netPnl } from '../trades/risk';
import { DEFAULT_SYMBOL_GROUPING, setSymbolGrouping } from '../trades/symbolGrouping';
import type { TagGroup } from '../trades/tags';
import { atOnce } from '../values/inParts';
import { comboTable } from './combos/comboTable';
import { groupsOfTable } from './combos/groupsOfTable';
import type { SuggestedRule } from './dimension';
import { dimensionsOf } from './dimensionsOf';
import { edgeGroups } from './edgeGroups';
import { groupRuleTest } from './groupRules';
import { rankGroups } from './rankGroups';
import { yearsSpanned } from './spans';
import { standouts } from './standouts';
import { tagDimensions } from './tagDimensions';
import { timeDimensions } from './timeDimensions';
import { tScore } from './tScore';
import { wonOnly } from './wonOnly';

// Days begin at 18:00 the evening before, so that the entry at 23:40 further down falls on the
// next trading day.
beforeAll(() => setTradingDay({ ...DEFAULT_TRADING_DAY, startMinute: 18 * 60 }, 'America/New_York'));
// The grouping outlives the test that sets it; without this, later tests would group their symbols
// with micros joined.
afterEach(() => setSymbolGrouping(DEFAULT_SYMBOL_GROUPING));

/**
 * "constructor" is also the name of a property that every plain object inherits, so a lookup by
 * key in such an object would find something even where no trade has the tag.
 */
const SETUPS: TagGroup = {
  id: 7,
  kind: 'strategy',
  name: 'Strategies',
  singleChoice: false,
  tags: ['Breakout', 'constructor'].map((name, place) => ({
    id: place + 1,
    groupId: 7,
    name,
    gaugeMax: null,
    lowerIsBetter: false,
    retired: false,
  })),
};

// Scores are rounded to one decimal and end at 10 either way. A single result has no spread to
// measure and scores 0, as do results that are all zero; equal gains or losses go to the limit on
// their side.
it.each([
  { results: [5], expected: 0 },
  { results: [2, -1, 3, 0], expected: 1.1 }, // 1 / √(10/3 / 4)
  { results: [0.1, 0.1, 0.1], expected: 10 }, // their computed variance isn't 0
  { results: Array(10).fill(-1.02), expected: -10 },
  { results: [0, 0], expected: 0 },
])('scores $results as $expected', ({ results, expected }) => expect(tScore(results)).toBe(expected));

// A year counts once it holds at least half of the even share. One trade in 2024 is exactly that
// half among four trades, but falls short among five.
it.each([
  { years: [2023, 2023, 2023, 2024], expected: 2 }, // The even share is 2, and half of it 1.
  { years: [2023, 2023, 2023, 2023, 2024], expected: 1 }, // 5 / 2 / 2 = 1.25
])('counts $expected of the years $years', ({ years, expected }) => expect(yearsSpanned(years)).toBe(expected));

describe('checklist items that nearly only winners have', () => {
  const tagged = (count: number, grossPnl: number, tagId: number) =>
    Array.from({ length: count }, () => testTrade({ grossPnl, tags: [{ tagId, score: null }] }));
  // Half of all 42 trades lost: among an item's own it is a tenth, and one in eleven.
  const trades = [...tagged(9, 100, 1), ...tagged(1, -100, 1), ...tagged(10, 100, 2), ...tagged(1, -100, 2)];
  // Tag 3 isn't in SETUPS, so it is never asked about: its 19 losers only bring the losers of the
  // whole to 21 of 42.
  const all = [...trades, ...tagged(2, 100, 3), ...tagged(19, -100, 3)];

  it.each([
    { kind: 'checklist', average: 80, expected: ['constructor'] },
    // Averaging down wins nearly always, too, until it costs more than that.
    { kind: 'checklist', average: -80, expected: [] },
    { kind: 'strategy', average: 80, expected: [] },
  ] as const)('say nothing by what they won: $kind, $average', ({ kind, average, expected }) => {
    // The limit lies between the two items: "Breakout" lost 1 of 10 and still says something,
    // "constructor" lost 1 of 11 and doesn't. Only a checklist is judged this way, and only while
    // the item's average is a gain.
    const isWonOnly = wonOnly([{ ...SETUPS, kind }], all);
    const names = SETUPS.tags.map(({ name }) => name);
    expect(names.filter((key) => isWonOnly({ dimension: 'tag:7', key, average }))).toEqual(expected);
  });
});

describe('dimensions', () => {
  // Gives the keys of the first trade alone, by dimension id. The others only add to what
  // dimensionsOf sees, such as earlier trades of the day.
  const keysOf = (fields: Parameters<typeof testTrade>[0], others: ReturnType<typeof testTrade>[] = []) => {
    const trade = testTrade(fields);
    // dimensionsOf is a generator that pauses between parts; atOnce runs it to its end and gives
    // the list.
    const dimensions = atOnce(dimensionsOf([trade, ...others], [SETUPS], DEFAULT_SESSIONS));
    return Object.fromEntries(dimensions.map(({ id, keysOf }) => [id, keysOf(trade)]));
  };

  it('keep to the texts that saved plans name', () => {
    const trade = {
      entryTime: '2025-03-31T23:40:00',
      tags: [1, 2].map((tagId) => ({ tagId, score: null })),
      values: [{ name: 'Delta', value: 14.2 }],
    };
    // The whole object is compared, so a further dimension that has a key for this trade fails
    // here just as a changed text does.
    expect(keysOf(trade)).toEqual({
      'tag:7': ['Breakout', 'constructor'],
      'value:delta': ['14.2–14.21'],
      // An evening entry belongs to the next trading day, and to its month.
      weekday: ['Tuesday'],
      month: ['April'],
      session: ['Asia'],
      hour: ['23:00–00:00'],
      tradeOfDay: ['1st'],
      side: ['Long'],
      symbol: ['ES'],
    });
  });

  it('let a rule keep the trades that have its tag', () => {
    const tagged = [[1, 2], [2]].map((ids) => testTrade({ tags: ids.map((tagId) => ({ tagId, score: null })) }));
    // Rules name a tag by its text while trades hold its id; the dimension brings the two
    // together. The second trade has only tag 2, "constructor", and is left out.
    const keeps = groupRuleTest(tagDimensions([SETUPS]), { 'tag:7': ['Breakout'] }, {});
    expect(tagged.map(keeps)).toEqual([true, false]);
  });

  it('count a micro under its full-size market, while a rule for the micro finds it alone', () => {
    setSymbolGrouping({ groupMicros: true });
    const trades = ['MNQ', 'NQ', 'ES'].map((symbol, id) => testTrade({ id, symbol }));
    const dimensions = timeDimensions(trades, DEFAULT_SESSIONS);
    const symbols = dimensions.find(({ id }) => id === 'symbol');
    expect(trades.map((trade) => symbols?.keysOf(trade))).toEqual([['NQ'], ['NQ'], ['ES']]);
    // A rule can't go by keysOf alone: that gives "NQ" for the MNQ trade, yet a rule for "MNQ"
    // must find this trade and not the NQ one. A rule for "NQ" takes both.
    const kept = (key: string) => trades.filter(groupRuleTest(dimensions, { symbol: [key] }, {}));
    expect([kept('MNQ'), kept('NQ')]).toEqual([trades.slice(0, 1), trades.slice(0, 2)]);
  });

  it.each([
    { kind: 'strategy', focus: ['plain'], avoid: ['plain'] },
    { kind: 'pretrade', focus: ['plain'], avoid: [] },
    { kind: 'checklist', focus: [], avoid: ['plain'] },
  ] as const)('suggest of a $kind list what can be gone by, neither scored nor retired items', (expected) => {
    const { kind } = expected;
    // Each item differs from a plain one in a single field, so a wrong suggestion points to the
    // field that was passed over.
    const items = { plain: {}, scored: { gaugeMax: 10 }, retired: { retired: true } };
    const tags = Object.entries(items).map(([name, fields], id) => {
      return { id, groupId: 7, name, gaugeMax: null, lowerIsBetter: false, retired: false, ...fields };
    });
    const [dimension] = tagDimensions([{ ...SETUPS, kind, tags }]);
    const suggested = (rule: SuggestedRule) => Object.keys(items).filter((key) => dimension?.suggests?.(key, rule));
    expect({ kind, focus: suggested('focus'), avoid: suggested('avoid') }).toEqual(expected);
  });

  it('are left out when no trade has a key in them', () => {
    // With only this trade in the list, a dimension without a key for it is dropped as a whole
    // rather than given an empty list. 17:30 lies in none of the default sessions.
    expect(Object.keys(keysOf({ entryTime: '2025-03-31T17:30:00' }))).not.toContain('session');
    expect(Object.keys(keysOf({}))).not.toContain('tag:7');
  });

  it('count trades of the same second by id, and all from the fifth on as one', () => {
    const at = (id: number, time: string) => testTrade({ id, entryTime: `2025-03-03T${time}:00` });
    const early = at(3, '09:31');
    // Trade 7 comes first in the list but shares its second with trade 3, so the lower id makes 3
    // the first and 7 the second.
    expect(keysOf({ id: 7, entryTime: early.entryTime }, [early]).tradeOfDay).toEqual(['2nd']);
    const before = [1, 2, 3, 4, 5].map((id) => at(id, '08:00'));
    expect(keysOf({ id: 6 }, before).tradeOfDay).toEqual(['5th or later']);
  });
});

describe('groups', () => {
  // The body of a describe runs while tests are collected, so this list is built before beforeAll
  // sets the trading day.
  const dimensions = atOnce(dimensionsOf(TEST_JOURNAL, [], DEFAULT_SESSIONS));
  const groupsBy = (wanted: string, minTrades = 3) =>
    dimensions.filter(({ id }) => id === wanted).flatMap((one) => edgeGroups(TEST_JOURNAL, one, netPnl, minTrades));

  it('come in the order of their dimension, or else by score', () => {
    expect(groupsBy('weekday').map(({ key }) => key)).toEqual(['Monday', 'Tuesday', 'Wednesday', 'Friday']);
    const scores = groupsBy('symbol').map(({ score }) => score);
    // toSorted copies; sort would reorder the scores in place and compare the list with itself.
    expect(scores).toEqual(scores.toSorted((a, b) => b - a));
  });

  // Groups can be made per dimension or from one table of all keys. Both ways must agree in
  // figures, in trades and in the order of groups.
  it('are the same when all are made at once', () => {
    const table = atOnce(comboTable(TEST_JOURNAL, dimensions, netPnl));
    expect(atOnce(groupsOfTable(table, TEST_JOURNAL, dimensions, netPnl, 3))).toEqual(
      dimensions.map((dimension) => ({ dimension, groups: edgeGroups(TEST_JOURNAL, dimension, netPnl, 3) })),
    );
  });

  it('may be left out by a plan, but for places in a day', () => {
    const { keys, avoidable } = atOnce(comboTable(TEST_JOURNAL, dimensions, netPnl));
    // avoidable runs parallel to keys, and a key names its dimension by its place in the list.
    // What stays are the dimensions with a key that can't be avoided.
    const kept = new Set(
      keys.filter((_, number) => !avoidable[number]).map(({ dimension }) => dimensions[dimension]?.id),
    );
    expect([...kept]).toEqual(['tradeOfDay']);
  });

  // Too few trades or a single year make a group unreliable. Too few weeks is only noted beside
  // it: Mondays stay reliable with 2 weeks of 10.
  it('say what makes them unsure', () => {
    expect(groupsBy('symbol').find(({ key }) => key === 'CL')).toMatchObject({ reliable: false, thin: 'fewTrades' });
    expect(groupsBy('month')[0]).toMatchObject({ reliable: false, thin: 'oneYear' });
    // Mondays of 3 and 10 March.
    expect(groupsBy('weekday')[0]).toMatchObject({ reliable: true, fewWeeks: { weeks: 2, needed: 10 } });
  });

  it.each([
    { kind: 'checklist', failed: ['constructor'] },
    { kind: 'pretrade', failed: [] },
  ] as const)('of a $kind list stand among what failed in a month: $failed', ({ kind, failed }) => {
    const tagged = (grossPnl: number, tagId: number) => testTrade({ grossPnl, tags: [{ tagId, score: null }] });
    // Three winners under "Breakout" and three equal losers under "constructor": the kind of list
    // alone decides whether the losing item is named.
    const trades = [100, 110, 120].flatMap((pnl) => [tagged(pnl, 1), tagged(-pnl, 2)]);
    const found = standouts(trades, tagDimensions([{ ...SETUPS, kind }]), netPnl, () => false);
    const keysOf = (groups: readonly { key: string }[]) => groups.map(({ key }) => key);
    expect({ worked: keysOf(found.worked), failed: keysOf(found.failed) }).toEqual({ worked: ['Breakout'], failed });
  });

  it('rank only when they are reliable, part of the whole, and gained or lost', () => {
    const group = (score: number, trades = 5, reliable = true) => ({
      trades: TEST_JOURNAL.slice(0, trades),
      reliable,
      average: score,
      score,
    });
    const [low, high, lost] = [group(1), group(2), group(-1)];
    // Of 20 trades in all, the group scoring 9 holds every one and the group scoring 8 is
    // unreliable, so neither takes first place. One group a side is asked for, which leaves 2
    // ahead of 1.
    const ranked = rankGroups([low, group(9, 20), group(8, 5, false), group(0), lost, high], 20, 1);
    expect(ranked).toEqual({ best: [high], worst: [lost] });
  });
});
