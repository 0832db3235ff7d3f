import { totalPaidOut } from '../prop/payouts';
import { sumOf } from '../stats/average';
import { addMonths } from '../time/months';
import { tradingDayOf } from '../time/tradingDay';
import { netPnl } from '../trades/risk';
import type { StoredTrade } from '../trades/trade';
import { compareText, latestOf } from '../values/compareText';
import { roundCents } from '../values/money';
import type { Account } from './accounts';

/** An account with its first and last trading day, and what it made between them. */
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
  const times = new Map<string, Pick<HeldAccount, 'first' | 'last' | 'net'>>();
  for (const trade of allTrades) {
    const { account, entryTime } = trade;
    if (!names.has(account)) continue;
    const time = times.get(account);
    if (time) {
      if (entryTime < time.first) time.first = entryTime;
      if (entryTime > time.last) time.last = entryTime;
      time.net += netPnl(trade);
    } else {
      times.set(account, { first: entryTime, last: entryTime, net: netPnl(trade) });
    }
  }
  return accounts.flatMap(({ name, displayName, initialBalance, isSim, prop }) => {
    const time = times.get(name);
    if (!time) return [];
    const { first, last, net } = time;
    // Of these two alone: the trading day of every trade takes long.
    const days = { first: tradingDayOf(first), last: tradingDayOf(last) };
    return { name, displayName, initialBalance, isSim, prop, ...days, net };
  });
}

/** Those that were traded in the month before the day. */
export function stillTraded(accounts: readonly HeldAccount[], day: string): HeldAccount[] {
  const since = addMonths(day, -1);
  return accounts.filter(({ last }) => last >= since);
}

/** Those that hold the trader's own money; none once they are no longer traded. */
export function ownHeld(accounts: readonly HeldAccount[]): HeldAccount[] {
  const own = accounts.filter(({ initialBalance, isSim, prop }) => initialBalance > 0 && !isSim && !prop);
  return stillTraded(own, latestOf(accounts.map(({ last }) => last))).length > 0 ? own : [];
}

/** What the accounts began with: the most that was held at the same time; null while no account has a starting balance. */
export function startHeld(accounts: readonly HeldAccount[]): number | null {
  const sums = heldTogether(accounts).map((held) => sumOf(held.map(({ initialBalance }) => initialBalance)));
  return sums.length === 0 ? null : Math.max(...sums);
}

/**
 * The same, or what is left in the accounts that are still traded, where that is less and anything is left. What firms
 * lend and what is simulated adds nothing to the trader's own money.
 */
export function lowestHeld(accounts: readonly HeldAccount[]): number | null {
  const own = ownHeld(accounts);
  const counted = own.length > 0 ? own : accounts;
  const start = startHeld(counted);
  const now = heldTogether(counted).at(-1) ?? [];
  const lastDay = latestOf(now.map(({ last }) => last));
  const left = roundCents(sumOf(stillTraded(now, lastDay).map(leftIn)));
  return start !== null && left > 0 ? Math.min(start, left) : start;
}

function leftIn({ initialBalance, net, prop }: HeldAccount): number {
  return initialBalance + net - (prop ? totalPaidOut(prop) : 0);
}

/** The accounts held when each of them began. One that begins on another's last day follows it. */
function heldTogether(accounts: readonly HeldAccount[]): HeldAccount[][] {
  let held: HeldAccount[] = [];
  return accounts
    .filter(({ initialBalance }) => initialBalance > 0)
    .toSorted((a, b) => compareText(a.first, b.first) || compareText(a.last, b.last))
    .map((next) => {
      held = [...held.filter(({ last }) => last > next.first), next];
      return held;
    });
}
