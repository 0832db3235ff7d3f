import type { Account } from '../accounts/accounts';
import { type HeldAccount, ownHeld, stillTraded } from '../accounts/heldAccounts';
import type { StoredTrade } from '../trades/trade';
import { compareText, latestOf } from '../values/compareText';
import { liveReports, type PropAccountReport } from './propAccountReports';
import { outcomeOf } from './propOverview';

export type DayRoom = { displayName: string; room: number };

/** What an account can still lose before it fails. */
export type AccountRoom = DayRoom & {
  /** Nothing was traded in it yet. */
  isNew: boolean;
  /** The least that this account or another one may lose in a day before it fails, if such a day fails any. */
  inDay?: DayRoom;
};

/**
 * Of the accounts held the one with the least room, or the next account of a trader who is between two; null when none of
 * them that is still traded has a drawdown.
 */
export function leastRoom(
  accounts: readonly Account[],
  held: readonly HeldAccount[],
  allTrades: readonly StoredTrade[],
): AccountRoom | null {
  const limited = held.filter(hasDrawdown);
  if (limited.length === 0) return null;
  const lastDay = latestOf(held.map(({ last }) => last));
  const recent = stillTraded(limited, lastDay);
  const least = leastActive(recent, allTrades);
  if (least || ownHeld(held).length > 0) return least;
  // An account of which nothing is known yet is most likely the next one.
  const isUnknown = ({ initialBalance, prop }: HeldAccount) => !prop && !(initialBalance > 0);
  const ended = stillTraded(held, lastDay).some(isUnknown) ? limited : recent;
  const [last] = ended.toSorted((a, b) => compareText(b.last, a.last));
  if (!last?.prop) return null;
  const untraded = accounts.filter((account) => account.trades === 0 && hasDrawdown(account));
  const displayName = `A new account like ${last.displayName}`;
  const inDay = leastInDay([{ displayName, rules: last.prop }]);
  return leastActive(untraded, allTrades) ?? { displayName, room: last.prop.drawdown, isNew: true, inDay };
}

function hasDrawdown({ prop }: Pick<Account, 'prop'>): boolean {
  return prop !== null && prop.drawdown > 0;
}

function leastActive(
  accounts: readonly Pick<Account, 'name' | 'displayName' | 'prop'>[],
  allTrades: readonly StoredTrade[],
): AccountRoom | null {
  const active = liveReports(accounts, allTrades).filter((report) => outcomeOf(report) === 'active');
  const inDay = leastInDay(active);
  const rooms = active.map(({ displayName, trades, status: { room } }) => ({
    displayName,
    room,
    isNew: trades.length === 0,
    inDay,
  }));
  return rooms.toSorted(byRoom)[0] ?? null;
}

function leastInDay(accounts: readonly Pick<PropAccountReport, 'displayName' | 'rules'>[]): DayRoom | undefined {
  return accounts
    .flatMap(({ displayName, rules: { dailyLossBreaches, dailyLossLimit } }) =>
      dailyLossBreaches && dailyLossLimit ? { displayName, room: dailyLossLimit } : [],
    )
    .toSorted(byRoom)[0];
}

function byRoom(a: DayRoom, b: DayRoom): number {
  return a.room - b.room;
}
