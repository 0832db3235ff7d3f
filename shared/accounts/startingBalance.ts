import { sumAmounts } from '../stats/average';
import { performanceStats } from '../stats/performanceStats';
import { netPnl } from '../trades/risk';
import type { StoredTrade } from '../trades/trade';
import type { Account } from './accounts';

/** What the traded accounts began with, as far as the trader has said so. */
export type StartingBalance = {
  /** Of the accounts that have one, together. */
  start: number;
  accounts: number;
  /** Traded accounts without one, beside those that have one. */
  missing: number;
  /** Whether one of the accounts that have one was paid out, which their trades know nothing of. */
  paidOut: boolean;
  /** What the accounts with a starting balance made, in dollars: of winners and losers alone, as in every net P&L. */
  net: number;
  /** By how much that changed their balance: breakeven trades and their commissions count, too. */
  change: number;
};

export function startingBalance(accounts: readonly Account[], trades: readonly StoredTrade[]): StartingBalance {
  const traded = new Set(trades.map(({ account }) => account));
  const known = accounts.filter(({ name, initialBalance }) => traded.has(name) && initialBalance > 0);
  if (known.length === 0) return { start: 0, accounts: 0, missing: 0, paidOut: false, net: 0, change: 0 };
  const names = new Set(known.map(({ name }) => name));
  const own = trades.filter(({ account }) => names.has(account));
  return {
    start: known.reduce((sum, { initialBalance }) => sum + initialBalance, 0),
    accounts: known.length,
    missing: traded.size - known.length,
    paidOut: known.some(({ prop }) => prop !== null && prop.payouts.length > 0),
    net: performanceStats(own).netPnl,
    change: sumAmounts(own.map(netPnl)),
  };
}
