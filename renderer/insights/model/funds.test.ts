import { expect, it } from 'vitest';
import { testTrade } from '../../../shared/stats/testTrade';
import { atOnce } from '../../../shared/values/inParts';
import { fundsOf } from './funds';

it('starts from the accounts of the trades shown, and goes on with what the chosen ones have at stake', () => {
  const accounts = Object.entries({ old: 10_000, now: 5000, other: 2000 }).map(([name, initialBalance]) => {
    return { name, displayName: name, initialBalance, isSim: false, trades: 1, balance: 0, prop: null };
  });
  const trades = [
    testTrade({ account: 'other', entryTime: '2025-06-02T10:00:00' }),
    testTrade({ account: 'now', entryTime: '2025-06-02T10:00:00' }),
    testTrade({ account: 'old', entryTime: '2025-01-06T10:00:00' }),
  ];
  const shown = trades.slice(2);
  const funds = (...chosen: string[]) => atOnce(fundsOf(accounts, chosen, shown, trades));
  expect(funds()).toMatchObject({ start: 10_000, balance: 7000 });
  expect(funds('old', 'now')).toMatchObject({ start: 10_000, balance: 5000 });
});
