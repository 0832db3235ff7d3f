import { atStake } from '../accounts/atStake';
import type { HeldAccount } from '../accounts/heldAccounts';
import type { StoredTrade } from '../trades/trade';
import { compareText } from '../values/compareText';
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
 * Of the chosen accounts at stake the one with the least room, or the next account of a trader who is between two; null
 * when none of them has a drawdown. What their copies can lose holds, too.
 */
export function leastRoom(
  chosen: readonly HeldAccount[],
  copies: readonly HeldAccount[],
  accounts: readonly HeldAccount[],
  allTrades: readonly StoredTrade[],
): AccountRoom | null {
  // Also without the copies: one that trades on would take the place of a chosen account that rests.
  const rooms = [chosen, [...chosen, ...copies]].flatMap((held) => roomOf(held, accounts, allTrades) ?? []);
  const [least] = rooms.toSorted(byRoom);
  const [inDay] = rooms.flatMap((room) => room.inDay ?? []).toSorted(byRoom);
  return least ? { ...least, inDay } : null;
}

function roomOf(
  held: readonly HeldAccount[],
  accounts: readonly HeldAccount[],
  allTrades: readonly StoredTrade[],
): AccountRoom | null {
  const risked = atStake(held);
  const least = leastActive(risked, allTrades);
  if (least || risked.some(isUnlimited)) return least;
  const [last] = held.filter(hasDrawdown).toSorted((a, b) => compareText(b.last, a.last));
  if (!last?.prop) return null;
  const displayName = `A new account like ${last.displayName}`;
  const inDay = leastInDay([{ displayName, rules: last.prop }]);
  const untraded = accounts.filter((account) => !account.last);
  return leastActive(untraded, allTrades) ?? { displayName, room: last.prop.drawdown, isNew: true, inDay };
}

/** Money in use that no firm's drawdown guards. */
function isUnlimited(account: HeldAccount): boolean {
  return account.last !== '' && account.initialBalance > 0 && !hasDrawdown(account);
}

function hasDrawdown({ prop }: Pick<HeldAccount, 'prop'>): boolean {
  return prop !== null && prop.drawdown > 0;
}

/** Of the accounts that run under a firm's drawdown the one with the least room. */
export function leastActive(
  accounts: readonly Pick<HeldAccount, 'name' | 'displayName' | 'prop'>[],
  allTrades: readonly StoredTrade[],
): AccountRoom | null {
  const active = liveReports(accounts.filter(hasDrawdown), allTrades).filter(
    (report) => outcomeOf(report) === 'active',
  );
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
