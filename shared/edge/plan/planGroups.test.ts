import { describe, expect, it } from 'vitest';
import { testTrade } from '../../stats/testTrade';
import { netPnl } from '../../trades/risk';
import type { Dimension } from '../dimension';
import { chosenGroups } from './chosenGroups';
import { suggestedGroups } from './suggestedGroups';
import { testGroup } from './testGroup';

const keysOf = (groups: readonly { key: string }[]) => groups.map(({ key }) => key);

it('suggests the groups that stand out, without the next ones in place of those already set', () => {
  const worst = ['Monday', 'Tuesday', 'Wednesday', 'Friday'].map((key) => testGroup({ key }));
  const best = [testGroup({ key: 'Thursday', fewWeeks: { weeks: 3, needed: 10 } }), testGroup({ key: 'Long' })];
  const combos = ['A · B', 'A · C', 'A · D'].map((key) => testGroup({ key, dimension: 'combo:a+b' }));
  const choices = [{ dimension: 'weekday', key: 'Tuesday', choice: 'neutral' as const }];
  const { focus, avoid } = suggestedGroups({ best, worst }, combos, choices);
  expect([keysOf(focus), keysOf(avoid)]).toEqual([['Long'], ['Monday', 'Wednesday', 'A · B', 'A · C']]);
});

describe('a group that the trader chose', () => {
  const dimensions: Dimension[] = [
    { id: 'side', title: 'Side', keysOf: ({ direction }) => [direction] },
    { id: 'symbol', title: 'Symbol', keysOf: ({ symbol }) => [symbol] },
  ];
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
    const setting = { value: netPnl, minTrades: 5, usual: 0.5 };
    const { focus, avoid } = chosenGroups([{ ...group, choice: 'avoid' }], [], trades, dimensions, setting);
    expect(focus).toEqual([]);
    expect(avoid).toMatchObject([{ ...group, ...expected }]);
  });
});
