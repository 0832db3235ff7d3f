import { expect, it } from 'vitest';
import { testTrade } from '../stats/testTrade';
import { sizingResults } from './sizingResults';

it('counts trades without a risk at the average risk of a contract of their symbol', () => {
  const trades = [
    testTrade({ quantity: 1, riskOverride: 300, grossPnl: 600 }),
    testTrade({ quantity: 3, riskOverride: 500, grossPnl: -500 }),
    testTrade({ quantity: 2, grossPnl: -1200 }), // (300 + 500) / 4 contracts: -1,200 / 400
    testTrade({ symbol: 'MES', quantity: 5, grossPnl: -400 }), // of half an ES: -400 / 100
    testTrade({ symbol: 'NQ', quantity: 5, grossPnl: -800 }), // of a trade, for want of another NQ: -800 / 400
  ];
  expect(sizingResults(trades)).toEqual({ results: [2, -1, -3, -4, -2], measured: 2 });
});
