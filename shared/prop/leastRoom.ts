import { type HeldAccount, stillTraded } from '../accounts/heldAccounts';
import { tradingDayOf } from '../time/tradingDay';
import type { StoredTrade } from '../trades/trade';
import { latestOf } from '../values/compareText';
import { liveReports } from './propAccountReports';
import { outcomeOf } from './propOverview';

/** What an account can still lose before it fails. */
export type AccountRoom = { displayName: string; room: number };

/** Of those accounts the one with the least room; null when none of them that is still traded has a drawdown. */
export function leastRoom(accounts: readonly HeldAccount[], allTrades: readonly StoredTrade[]): AccountRoom | null {
  const limited = accounts.filter(({ prop }) => prop !== null && prop.drawdown > 0);
  if (limited.length === 0) return null;
  const lastDay = tradingDayOf(latestOf(allTrades.map(({ entryTime }) => entryTime)));
  const rooms = liveReports(stillTraded(limited, lastDay), allTrades)
    .filter((report) => outcomeOf(report) === 'active')
    .map(({ displayName, status: { room } }) => ({ displayName, room }));
  return rooms.toSorted((a, b) => a.room - b.room)[0] ?? null;
}
