/*
 * Checks how groups of trades become part of a plan: which ones are sure enough to be taken, which
 * are suggested beside the trader's choices, and which trades those choices keep. The later tests
 * build real groups from tagged or plain trades and look the choices up among them, while the
 * earlier ones use ready-made groups. Results are mostly compared by key, so the order of the
 * groups counts too.
 */
import { describe, expect, it } from 'vitest';
import { testTrade, tradesOf } from '../../stats/testTrade';
import { netPnl } from '../../trades/risk';
import type { TagGroup } from '../../trades/tags';
import type { StoredTrade } from '../../trades/trade';
import { atOnce } from '../../values/inParts';
import type { Dimension } from '../dimension';
import { type EdgeGroup, edgeGroups } from '../edgeGroups';
import { tagDimensions } from '../tagDimensions';
import type { PlanChoice } from './choices';
import { chosenGroups } from './chosenGroups';
import { keptTest } from './keptTest';
import { suggestedGroups, sureGroups } from './suggestedGroups';
import { testGroup } from './testGroup';

const keysOf = (groups: readonly { key: string }[]) => groups.map(({ key }) => key);

/**
 * Three losses close together pass as sure with a minimum of three trades. The wins below mirror
 * them.
 */
const lost = tradesOf(-100, -90, -110);
const won = tradesOf(100, 90, 110);

describe('a plan leaves out', () => {
  // These lose 50 in all, but through a single trade, which is not enough to call the group a sure
  // loser.
  const unlucky = tradesOf(-100, 20, 30);
  // The trades of the whole view are the winners and the others, so for a group that holds the
  // winners, the others are what focusing on it would leave out.
  const sure = (best: EdgeGroup[], worst: EdgeGroup[], combos: EdgeGroup[], others = lost) =>
    atOnce(sureGroups({ best, worst }, combos, [...won, ...others], netPnl, 3));

  it('groups and combinations that surely lost, the first ones alone', () => {
    const groups = (...keys: string[]) => keys.map((key) => testGroup({ key, trades: lost }));
    // Sunday falls away for its chance loss and Thursday for its few weeks, although its trades
    // surely lost. Of the four that remain three are taken, so Friday is left over.
    const worst = [
      testGroup({ key: 'Sunday', trades: unlucky }),
      testGroup({ key: 'Thursday', trades: lost, fewWeeks: { weeks: 3, needed: 10 } }),
      ...groups('Monday', 'Tuesday', 'Wednesday', 'Friday'),
    ];
    // The score of -3 doesn't help the first combination, since its trades lost by chance. Two of
    // the other three are taken.
    const combos = [testGroup({ key: 'A · A', trades: unlucky, score: -3 }), ...groups('A · B', 'A · C', 'A · D')];
    expect(keysOf(sure([], worst, combos).avoid)).toEqual(['Monday', 'Tuesday', 'Wednesday', 'A · B', 'A · C']);
  });

  // Each case after the first changes one thing: the trades outside the group, their number (two
  // where three are needed), or the score, which has to reach 2.
  it.each([
    { name: 'that surely lost', others: lost, score: 2, expected: ['Long'] },
    { name: 'but not by chance', others: unlucky, score: 2, expected: [] },
    { name: 'but not too few', others: lost.slice(1), score: 2, expected: [] },
    { name: 'but not for a group that may itself be chance', others: lost, score: 1.9, expected: [] },
  ])('all trades outside a group, $name', ({ others, score, expected }) => {
    expect(keysOf(sure([testGroup({ key: 'Long', trades: won, score })], [], [], others).focus)).toEqual(expected);
  });
});

describe('suggestions', () => {
  // No keys are needed here, because the groups below are given ready-made. Only the month is
  // seasonal, and the combination with it must stay out of the suggestions as well.
  const dimensions = ['weekday', 'side', 'hour', 'month'].map(
    (id): Dimension => ({ id, title: id, keysOf: () => [], seasonal: id === 'month' }),
  );
  const ids = [...dimensions.map(({ id }) => id), 'combo:hour+month'];
  const focus = ids.map((dimension) => testGroup({ dimension, key: `best ${dimension}` }));
  // These hold losers and winners alike, so what avoiding them would cost depends on which trades
  // the choices keep.
  const avoid = ids.map((dimension) => testGroup({ dimension, key: `worst ${dimension}`, trades: [...lost, ...won] }));

  // By default only the losers are kept, so avoiding a group costs nothing that earned. A neutral
  // choice removes just its own group: the best side stays. A focus on Monday and Long removes all
  // suggestions for weekday and side, the parts of that combination.
  it.each<{ name: string; choice: PlanChoice; kept?: StoredTrade[]; left: string[] }>([
    {
      name: 'leave out a group that the trader set, and months',
      choice: { dimension: 'side', key: 'worst side', choice: 'neutral' },
      left: ['best weekday', 'best side', 'best hour', 'worst weekday', 'worst hour'],
    },
    {
      name: 'neither widen nor undo what the trader focuses on',
      choice: { dimension: 'combo:weekday+side', key: 'Monday · Long', choice: 'focus' },
      left: ['best hour', 'worst hour'],
    },
    {
      name: 'leave out no trades that earned among those that the choices keep',
      choice: { dimension: 'symbol', key: 'ES', choice: 'focus' },
      kept: won,
      left: [],
    },
  ])('$name', ({ choice, kept = lost, left }) => {
    const isKept = (trade: StoredTrade) => kept.includes(trade);
    const trades = [...lost, ...won];
    const suggested = atOnce(suggestedGroups({ focus, avoid }, [choice], dimensions, trades, isKept, netPnl, 3));
    expect(keysOf([...suggested.focus, ...suggested.avoid])).toEqual(left);
  });
});

describe('what an avoided group leaves out', () => {
  const list = (id: number, kind: TagGroup['kind'], ...names: string[]): TagGroup => {
    // Ids follow from list and place: "Moved stop" is 10, "Chased" 11 and "Fade" 20. The trades
    // below refer to them by these numbers.
    const tags = names.map((name, place) => {
      return { id: id * 10 + place, groupId: id, name, gaugeMax: null, lowerIsBetter: false, retired: false };
    });
    return { id, kind, name: kind, singleChoice: false, tags };
  };
  const lists = [list(1, 'checklist', 'Moved stop', 'Chased'), list(2, 'strategy', 'Fade')];
  const tagged = (grossPnl: number, ...ids: number[]) =>
    testTrade({ grossPnl, tags: ids.map((tagId) => ({ tagId, score: null })) });
  // Half of all ten trades won: a sixth would be too few. One in four did with "Chased", and none with the others.
  const movedStop = [tagged(-100, 10), tagged(-100, 10, 20)];
  // One win in four is 0.25, above a third of the usual 0.5, so "Chased" is no mistake by the rule
  // of keptTest. One of its losers also has "Fade".
  const chased = [tagged(100, 11), tagged(-100, 11), tagged(-100, 11), tagged(-100, 11, 20)];
  const trades = [...movedStop, ...chased, ...[1, 2, 3, 4].map(() => tagged(100))];
  const dimensions = tagDimensions(lists);
  const byDimension = dimensions.map((dimension) => ({
    dimension,
    groups: edgeGroups(trades, dimension, netPnl, 1),
  }));

  // "Fade" has only losers too, but its list is a strategy and not a checklist, so avoiding it
  // does leave them out. The combination still counts because each of its trades is one with
  // "Moved stop".
  it.each([
    { dimension: 'tag:1', key: 'Moved stop', counts: true },
    { dimension: 'combo:tag:1+tag:2', key: 'Moved stop · Fade', counts: true },
    { dimension: 'tag:1', key: 'Chased', counts: false },
    { dimension: 'tag:2', key: 'Fade', counts: false },
  ])('still tells what lost only when it is a mistake that losers have: $key, $counts', ({ counts, ...group }) => {
    const setting = { value: netPnl, minTrades: 1, usual: 0.5 };
    // With no known groups every choice has to be looked up among the trades, which also gives the
    // combination the trades that keptTest compares.
    const chosen = chosenGroups([{ ...group, choice: 'avoid' }], [], trades, dimensions, setting);
    const isKept = keptTest(dimensions, chosen, byDimension, setting.usual);
    // All trades pass only if the avoided group was dropped from the rules; otherwise at least its
    // own trades fail.
    expect(trades.every(isKept)).toBe(counts);
  });
});

describe('a group that the trader chose', () => {
  const dimensions: Dimension[] = [
    { id: 'side', title: 'Side', keysOf: ({ direction }) => [direction] },
    { id: 'symbol', title: 'Symbol', keysOf: ({ symbol }) => [symbol] },
  ];
  // The first trade is the only long one and the second the only short one, so the combination
  // holds exactly one trade.
  const trades = [testTrade({ grossPnl: 100 }), testTrade({ id: 2, direction: 'short' })];

  it.each([
    {
      name: 'is looked up when it was not found by itself',
      group: { dimension: 'combo:side+symbol', key: 'long · ES' },
      expected: { dimensionTitle: 'Side · Symbol', trades: [trades[0]], total: 100, thin: 'fewTrades' },
    },
    {
      name: 'stays when the view has none of its trades',
      group: { dimension: 'symbol', key: 'CL' },
      expected: { dimensionTitle: 'Symbol', trades: [], average: null },
    },
    {
      name: 'stays when its dimension is gone',
      group: { dimension: 'tag:7', key: 'Fade' },
      expected: { dimensionTitle: '', trades: [], reliable: false },
    },
  ])('$name', ({ group, expected }) => {
    // Five trades are needed, so the single trade of the combination is marked as too few but
    // still returned with its total.
    const setting = { value: netPnl, minTrades: 5, usual: 0.5 };
    const { focus, avoid } = chosenGroups([{ ...group, choice: 'avoid' }], [], trades, dimensions, setting);
    expect(focus).toEqual([]);
    // The group keeps the dimension and key of the choice even when nothing is found for it, so it
    // can still be matched with that choice.
    expect(avoid).toMatchObject([{ ...group, ...expected }]);
  });
});
