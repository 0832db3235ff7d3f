/*
 * Checks how a suggested risk follows from results in R and from simulated falls. The suggestion
 * is tested with falls written by hand, so that its figures can be worked out on paper; the runs
 * themselves are tested with results so plain that their falls are known despite the random draws.
 */
import { expect, it } from 'vitest';
import { dayRuns, sizingRuns, sizingSuggestion } from './sizing';

/** Half of them won. Lower by their standard error, 2.25 x √(0.25 / 9), they are 1.25 and -1. */
const TRADES = Array.from({ length: 10 }, (_, place) => (place % 2 ? 1.625 : -0.625));

/**
 * Falls have to be given in ascending order, as the real runs return them.
 */
const runsOf = (...falls: number[]) => ({
  horizon: 100,
  falls: Float64Array.from(falls),
  asTraded: new Float64Array(),
});

// In the first case 39 of 41 falls are 7.99, which holds at 95%; a cent more makes 8. The few
// lucky trades have a Kelly share of 0.25 as they are, but lowered by 0.87 they are 1.13 and
// -1.87, and it drops below zero.
it.each([
  {
    name: 'is capped by the drawdown', // Kelly 0.5 - 0.5 / 1.25; 0.1 / 8
    results: TRADES,
    falls: [...Array(39).fill(7.99), 9, 9],
    expected: {
      kelly: 0.1,
      halfKelly: 0.05,
      averageR: 0.5,
      luck: 0.38,
      drawdownR: 8,
      capped: 0.0125,
      suggested: 0.0125,
      chanceOfLimit: expect.closeTo(2 / 41),
    },
  },
  {
    name: 'is never above half-Kelly',
    results: TRADES,
    falls: [0, 0, 0, 0],
    expected: { drawdownR: 1, capped: 0.1, suggested: 0.05, chanceOfLimit: 0 },
  },
  {
    name: 'is nothing before a trade has lost',
    results: [1, 2],
    falls: [0],
    expected: { winRate: 1, payoff: null, kelly: 0, suggested: 0 },
  },
  { name: 'is nothing for a few lucky trades', results: [2, 2, -1, -1], falls: [0], expected: { suggested: 0 } },
  {
    name: 'is nothing without an edge',
    results: [0, 0],
    falls: [0],
    expected: { kelly: 0, suggested: 0, chanceOfLimit: 0 },
  },
  { name: 'is nothing when all lost', results: [-1, -1], falls: [9], expected: { payoff: 0, kelly: 0, suggested: 0 } },
])('the suggestion $name', ({ results, falls, expected }) => {
  expect(sizingSuggestion(results, runsOf(...falls), 0.1)).toMatchObject(expected);
});

it('needs two results', () => expect(sizingSuggestion([3], runsOf(0), 0.1)).toBeNull());

it('draws as many trades as it looks ahead', () => {
  // Losses alone fall by 1R a trade.
  expect(sizingRuns([-1, -1], 12.4)).toMatchObject({ horizon: 12, falls: new Float64Array(2000).fill(12) });
  // Twelve trades at five a day make days of 5, 5 and 2, so the worst loses 5R.
  expect(dayRuns([-1, -1], 12.4, 5)).toMatchObject({ horizon: 12, falls: new Float64Array(2000).fill(5) });
  expect(sizingRuns([-1, -1]).horizon).toBe(2);
});

it('allows for luck, but not in what to expect of going on', () => {
  // Lower by their standard error of 1, they are 0 and -2.
  const { falls, asTraded } = sizingRuns([1, -1], 1);
  // Falls ascend, so the last is the deepest: one trade loses 2R when lowered, 1R as it was.
  expect([falls.at(-1), asTraded.at(-1)]).toEqual([2, 1]);
});
