import type { StoredTrade } from '../trades/trade';
import { groupBy } from '../values/groupBy';

const LATEST_TRADES = 20;

/** The other accounts that get the same trades as the chosen ones, by most of their latest. The journal comes latest first. */
export function copiesOf<T extends { name: string }>(
  chosen: readonly T[],
  accounts: readonly T[],
  allTrades: readonly StoredTrade[],
): T[] {
  const names = new Set(chosen.map(({ name }) => name));
  const others = groupBy(
    allTrades.filter(({ account }) => !names.has(account)),
    ({ account }) => account,
  );
  const latestIn = ({ name }: T) => others.get(name)?.slice(0, LATEST_TRADES) ?? [];
  // They hold few minutes, so that nearly all trades of a long journal are passed over quickly.
  const minutes = new Set(accounts.flatMap(latestIn).map(minuteOf));
  const taken = allTrades.filter((trade) => names.has(trade.account) && minutes.has(minuteOf(trade)));
  const entries = new Set(taken.map(entryOf));
  return accounts.filter((account) => {
    const latest = latestIn(account);
    return latest.filter((trade) => entries.has(entryOf(trade))).length > latest.length / 2;
  });
}

function minuteOf({ entryTime }: StoredTrade): string {
  return entryTime.slice(0, 16);
}

function entryOf(trade: StoredTrade): string {
  const { symbol, direction, quantity } = trade;
  return `${minuteOf(trade)} ${direction} ${quantity} ${symbol}`;
}
