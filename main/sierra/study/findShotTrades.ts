import { clockTime } from '../../../shared/time/clockTime';
import { localTimeInZone } from '../../../shared/time/zoneTime';
import { parseSymbol } from '../../../shared/trades/contracts';
import { groupBy } from '../../../shared/values/groupBy';
import type { Journal } from '../../store/database';
import { STUDY_SOURCE } from '../../store/matching/storedFills';
import { readExits } from '../../store/trades/tradeExits';
import { isSameMonth } from '../prices/contractKey';
import type { ShotDescription, ShotEvent } from './shotDescription';

/** The study and a Trades list can tell the same fill's time a little differently. */
const TOLERANCE_MS = 1000;

type ShownTrade = {
  id: number;
  account: string;
  symbol: string;
  contract: string;
  entryTime: string;
  exitTime: string;
  exitsJson: string;
  /** The study reported it, and nobody has corrected its times since. */
  isExact: number;
};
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
 * near. Undefined while the journal lacks it, since a trade comes only once it is closed: the one before it, or the one
 * beside it in another month, must not take its pictures meanwhile.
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
    const trades = byMarket.get(marketKey(account, root ?? contract)) ?? [];
    const ofMonth = trades.filter((trade) => isSameMonth(trade.contract, contract));
    return fill && nearest(ofMonth, event, fill)?.id;
  });
}

function nearest(trades: readonly ShownTrade[], event: ShotEvent, fill: FillWindow): ShownTrade | undefined {
  const { at } = fill;
  let found: ShownTrade | undefined;
  let smallest = Number.POSITIVE_INFINITY;
  for (const trade of trades) {
    const [start, end] = SPAN[event](trade);
    const { from, to } = trade.isExact ? { from: at, to: at } : fill;
    if (start > to || end < from) continue;
    if (trade.isExact && event === 'scale' && at === end && !isClosedInParts(trade)) continue;
    const distance = Math.max(0, clockTime(start) - clockTime(at), clockTime(at) - clockTime(end));
    if (distance < smallest) {
      found = trade;
      smallest = distance;
    }
  }
  return found;
}

/** Whether several fills came at the trade's last moment. A single one closed it; what else came then began the next. */
function isClosedInParts({ exitsJson, exitTime }: ShownTrade): boolean {
  return (readExits(exitsJson) ?? []).filter(({ time }) => time === exitTime).length > 1;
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
    .prepare<[string, string, string], ShownTrade>(
      `SELECT id, account, symbol, contract, entry_time AS entryTime, exit_time AS exitTime, exits_json AS exitsJson,
         source_file = ? AND original_json IS NULL AS isExact
       FROM trades
       WHERE +deleted_at IS NULL AND entry_time <= ? AND max(entry_time, exit_time) >= ?
       ORDER BY entry_time DESC`,
    )
    .all(STUDY_SOURCE, latest, earliest);
  return groupBy(trades, ({ account, symbol }) => marketKey(account, symbol));
}

function marketKey(account: string, symbol: string): string {
  return JSON.stringify([account, symbol]);
}
