/*
 * Checks the sums in R for cancelling results and for trades that have none.
 */
import { expect, it } from 'vitest';
import { testTrade } from '../../../shared/stats/testTrade';
import { pageResultUnit } from '../../journal/resultUnit';
import { tradeSums } from './tradeSums';

const inR = pageResultUnit('r', 'net');

// As floats, -0.1 - 0.2 + 0.3 ends just below zero, and `toEqual` tells -0 from 0.
it('shows results that cancel out as a plain zero', () => {
  const trades = [-10, -20, 30].map((grossPnl) => testTrade({ grossPnl, riskOverride: 100 }));
  expect(tradeSums(trades, inR)).toEqual({ net: 0, average: 0, winRate: 1 / 3 });
});

it('has a win rate where no trade has an R', () => {
  expect(tradeSums([testTrade({ grossPnl: 50 })], inR)).toEqual({ net: null, average: null, winRate: 1 });
});
