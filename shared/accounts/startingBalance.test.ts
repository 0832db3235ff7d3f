/*
 * Checks which accounts and trades enter the starting balance, and that net P&L and change of
 * balance part ways over breakeven trades. The risk settings are shared by the whole module, so
 * they are put back after each test.
 */
import { afterEach, expect, it } from 'vitest';
import { customRules } from '../prop/firmPresets';
import { testTrade } from '../stats/testTrade';
import { DEFAULT_RISK_SETTINGS, setRiskSettings } from '../trades/risk';
import type { Account } from './accounts';
import { startingBalance } from './startingBalance';

const account = (name: string, initialBalance: number): Account => ({
  name,
  displayName: name,
  initialBalance,
  isSim: false,
  trades: 0,
  balance: 0,
  prop: null,
});

afterEach(() => setRiskSettings(DEFAULT_RISK_SETTINGS));

it('measures the return on traded accounts with a starting balance alone', () => {
  // B traded without a starting balance, so it counts as missing and its 50 stays out of the net.
  // C has a balance but no trade, so its 5000 is left out.
  const trades = [testTrade({ account: 'A', grossPnl: 300 }), testTrade({ account: 'B', grossPnl: 50 })];
  const prop = { ...customRules(1000), payouts: [{ date: '2025-03-05', amount: 200 }] };
  const accounts = [{ ...account('A', 1000), prop }, account('B', 0), account('C', 5000)];
  expect(startingBalance(accounts, trades)).toEqual({
    start: 1000,
    accounts: 1,
    missing: 1,
    paidOut: true,
    net: 300,
    change: 300,
  });
  // Without any known balance even missing is 0, although B traded.
  expect(startingBalance([account('B', 0)], trades)).toEqual({
    start: 0,
    accounts: 0,
    missing: 0,
    paidOut: false,
    net: 0,
    change: 0,
  });
});

it('counts a breakeven trade and its commission in the balance, but not in the net P&L', () => {
  setRiskSettings({ ...DEFAULT_RISK_SETTINGS, breakevenTolerance: 10, breakevenUnit: 'dollars' });
  const trades = [testTrade({ grossPnl: 30, commission: 4 }), testTrade({ grossPnl: -10, commission: 24 })];
  // 30 - 4, and with - 10 - 24
  expect(startingBalance([account('Live', 1000)], trades)).toMatchObject({ net: 26, change: -8 });
});
