import { totalPaidOut } from '../prop/payouts';
import { sumOf } from '../stats/average';
import { tradingDayOf } from '../time/tradingDay';
import { netPnl } from '../trades/risk';
import type { StoredTrade } from '../trades/trade';
import { compareText } from '../values/compareText';
import { roundCents } from '../values/money';
import type { Account } from './accounts';

/** An account with its first and last trading day, both empty without a trade, and what it made between them. */
export type HeldAccount = Pick<Account, 'name' | 'displayName' | 'initialBalance' | 'isSim' | 'prop'> & {
  first: string;
  last: string;
  net: number;
};

/** The accounts of the trades shown, as all their trades tell of them. */
export function heldAccounts(
  accounts: readonly Account[],
  shown: readonly StoredTrade[],
  allTrades: readonly StoredTrade[],
): HeldAccount[] {
  const names = new Set(shown.map(({ account }) => account));
  return withTheirTrades(
    accounts.filter(({ name }) => names.has(name)),
    allTrades,
  );
}

/** The accounts as all their trades tell of them. */
export function withTheirTrades(accounts: readonly Account[], allTrades: readonly StoredTrade[]): HeldAccount[] {
  const held = accounts.map(({ name, displayName, initialBalance, isSim, prop }): HeldAccount => {
    return { name, displayName, initialBalance, isSim, prop, first: '', last: '', net: 0 };
  });
  const byName = new Map(held.map((account) => [account.name, account]));
  for (const trade of allTrades) {
    const account = byName.get(trade.account);
    if (!account) continue;
    const { entryTime } = trade;
    if (!account.first || entryTime < account.first) account.first = entryTime;
    if (entryTime > account.last) account.last = entryTime;
    account.net += netPnl(trade);
  }
  // Of these two alone: the trading day of every trade takes long.
  return held.map((account) => ({
    ...account,
    first: account.first && tradingDayOf(account.first),
    last: account.last && tradingDayOf(account.last),
  }));
}

/** What the accounts began with: the most that was held at the same time; null while no account has a starting balance. */
export function startHeld(accounts: readonly HeldAccount[]): number | null {
  const sums = heldTogether(accounts).map((held) => sumOf(held.map(({ initialBalance }) => initialBalance)));
  return sums.length === 0 ? null : Math.max(...sums);
}

/** What is left in the account; below 0 also where no starting balance is known. */
export function leftIn({ initialBalance, net, prop }: HeldAccount): number {
  return roundCents(initialBalance + net - (prop ? totalPaidOut(prop) : 0));
}

/** The accounts held when each of them began. One that begins on another's last day follows it. */
export function heldTogether(accounts: readonly HeldAccount[]): HeldAccount[][] {
  let held: HeldAccount[] = [];
  return accounts
    .filter(({ initialBalance }) => initialBalance > 0)
    .toSorted((a, b) => compareText(a.first, b.first) || compareText(a.last, b.last))
    .map((next) => {
      held = [...held.filter(({ last }) => last > next.first), next];
      return held;
    });
}
