import { localTimeInZone } from '../../../shared/time/zoneTime';
import { parseSymbol } from '../../../shared/trades/contracts';
import { groupBy } from '../../../shared/values/groupBy';
import type { Journal } from '../../store/database';
import type { ShotDescription, ShotEvent } from './shotDescription';

/** The study and a Trades list can tell the same fill's time a little differently. */
const TOLERANCE_MS = 1000;

type ShownTrade = { id: number; account: string; symbol: string; entryTime: string; exitTime: string };
/** The time of the fill on the platform's clock, with the earliest and the latest that it may have in the journal. */
type FillWindow = { at: string; from: string; to: string };

/** The part of a trade in which each kind of fill lies. */
const SPAN: Record<ShotEvent, (trade: ShownTrade) => [from: string, to: string]> = {
  entry: ({ entryTime }) => [entryTime, entryTime],
  exit: ({ exitTime }) => [exitTime, exitTime],
  scale: ({ entryTime, exitTime }) => [entryTime, exitTime],
};

/**
 * The live trade whose fill each screenshot shows: of several the nearest in time, and the one entered last of those as
 * near. Undefined while the journal lacks it.
 */
export function findShotTrades(
  journal: Journal,
  shots: readonly ShotDescription[],
  zone: string,
): (number | undefined)[] {
  const fills = shots.map(({ fillTime }) => ({
    at: localTimeInZone(fillTime, zone),
    from: localTimeInZone(fillTime - TOLERANCE_MS, zone),
    to: localTimeInZone(fillTime + TOLERANCE_MS, zone),
  }));
  const byMarket = tradesAround(journal, fills);
  return shots.map(({ account, symbol, event }, index) => {
    const { root, contract } = parseSymbol(symbol);
    const fill = fills[index];
    const trades = byMarket.get(marketKey(account, root ?? contract));
    return fill && trades && nearest(trades, SPAN[event], fill)?.id;
  });
}

function nearest(
  trades: readonly ShownTrade[],
  spanOf: (trade: ShownTrade) => [from: string, to: string],
  { at, from, to }: FillWindow,
): ShownTrade | undefined {
  let found: ShownTrade | undefined;
  let smallest = Number.POSITIVE_INFINITY;
  for (const trade of trades) {
    const [start, end] = spanOf(trade);
    if (start > to || end < from) continue;
    const distance = Math.max(0, millisecondsBetween(at, start), millisecondsBetween(end, at));
    if (distance < smallest) {
      found = trade;
      smallest = distance;
    }
  }
  return found;
}

function millisecondsBetween(from: string, to: string): number {
  return Date.parse(`${to}Z`) - Date.parse(`${from}Z`);
}

/**
 * The trades that any of the fills can belong to, by account and symbol, latest entry first. They are read in one go:
 * no index knows the exits, so that each screenshot of its own would go through the whole journal.
 */
function tradesAround(journal: Journal, fills: readonly FillWindow[]): Map<string, ShownTrade[]> {
  const earliest = fills.map(({ from }) => from).sort()[0];
  const latest = fills
    .map(({ to }) => to)
    .sort()
    .at(-1);
  if (earliest === undefined || latest === undefined) return new Map();
  const trades = journal
    .prepare<[string, string], ShownTrade>(
      `SELECT id, account, symbol, entry_time AS entryTime, exit_time AS exitTime FROM trades
       WHERE +deleted_at IS NULL AND entry_time <= ? AND max(entry_time, exit_time) >= ?
       ORDER BY entry_time DESC`,
    )
    .all(latest, earliest);
  return groupBy(trades, ({ account, symbol }) => marketKey(account, symbol));
}

function marketKey(account: string, symbol: string): string {
  return JSON.stringify([account, symbol]);
}
