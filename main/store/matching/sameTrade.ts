import { clockTime } from '../../../shared/time/clockTime';
import { findContract, marketRoot } from '../../../shared/trades/contracts';
import type { Direction } from '../../../shared/trades/trade';
import { compareText } from '../../../shared/values/compareText';
import { firstFrom } from '../../../shared/values/firstFrom';
import { addToGroup } from '../../../shared/values/groupBy';

/** What a stored trade, or the memory of a removed one, is compared by, as its columns hold it. */
export type FillColumns = {
  account: string;
  symbol: string;
  direction: Direction;
  quantity: number;
  entryPrice: number;
  entryTime: string;
  grossPnl: number;
  sourceId: string | null;
};
/** How a trade came in: by a Trades list, by the companion study or by another journal's export. */
export type Route = 'list' | 'study' | 'export';

export type StoredFill = FillColumns & { route: Route };

/** What an incoming trade is compared by; only the study gives an id. */
export type ImportedFill = Omit<FillColumns, 'sourceId'> & {
  sourceId?: string | null;
  exitTime: string;
  exitPrice: number;
};

export type SameTradeFinder<Stored> = (trade: ImportedFill) => Stored[];

const ONE_SECOND = 1000;
const PRICE_TOLERANCE = 0.000001;

/**
 * Finds the stored rows that an incoming trade repeats, although it came by another route: the same account, symbol,
 * side, size and price within a second. Those in which the companion study once found its own fill are the same at any
 * time, because a changed time zone moves all that it reports.
 */
export function sameTradeFinder<Stored extends StoredFill>(
  rows: readonly Stored[],
  route: Route,
): SameTradeFinder<Stored> {
  if (rows.length === 0) return () => [];
  const byTime = rows.toSorted((a, b) => compareText(a.entryTime, b.entryTime));
  const bySourceId = new Map<string, Stored[]>();
  for (const row of rows) {
    if (row.sourceId) addToGroup(bySourceId, row.sourceId, row);
  }
  return (trade) => {
    const [from, to] = entryWindow(trade.entryTime);
    const found = new Set<Stored>();
    const first = firstFrom(byTime.length, (index) => (byTime[index]?.entryTime ?? '') >= from);
    for (let index = first; index < byTime.length; index += 1) {
      const row = byTime[index];
      if (!row || row.entryTime > to) break;
      found.add(row);
    }
    if (route === 'study' && trade.sourceId) {
      for (const row of bySourceId.get(trade.sourceId) ?? []) found.add(row);
    }
    return [...found].filter((row) => isSamePosition(row, trade) && sameFills(trade, route, row));
  };
}

/**
 * Whether two records of one position can be the same fills. A Trades list knows its own trades by their keys, so that it
 * repeats only those of the study and of another journal, which write times and averages their own way. A trade in which
 * the study once found its fill, whoever brought it, is no other fill's.
 */
function sameFills(trade: ImportedFill, route: Route, stored: StoredFill): boolean {
  if (route !== 'study') return stored.route !== 'list';
  return !trade.sourceId || !stored.sourceId || trade.sourceId === stored.sourceId;
}

/** Between which entry times, or with which fills of the study, stored trades can be the same as those of a batch. */
export function batchSpan(batch: readonly ImportedFill[]): { from: string; to: string; sourceIds: string } {
  const entryTimes = batch.map((trade) => trade.entryTime).sort();
  const [from] = entryWindow(entryTimes[0] ?? '');
  const [, to] = entryWindow(entryTimes.at(-1) ?? '');
  return { from, to, sourceIds: JSON.stringify(batch.flatMap((trade) => trade.sourceId || [])) };
}

/** The earliest and the latest entry time text that count as the same moment. */
export function entryWindow(entryTime: string): [from: string, to: string] {
  return [movedTime(entryTime, -ONE_SECOND), movedTime(entryTime, ONE_SECOND)];
}

function movedTime(time: string, by: number): string {
  const instant = clockTime(time);
  return Number.isNaN(instant) ? time : new Date(instant + by).toISOString().slice(0, 23);
}

export function isSameMoment(time: string, other: string): boolean {
  const [from, to] = entryWindow(time);
  return from <= other && other <= to;
}

/** To find the nearest of several prices; finer than any tick is only the rounding of an average. */
export function priceDifference(price: number, other: number): number {
  return Math.round(Math.abs(price - other) * 1e8);
}

function isSamePosition(row: StoredFill, trade: ImportedFill): boolean {
  return (
    row.account === trade.account &&
    isSameSymbol(row, trade) &&
    row.direction === trade.direction &&
    row.quantity === trade.quantity &&
    Math.abs(row.entryPrice - trade.entryPrice) < priceTolerance(row)
  );
}

/** Crude oil's average of 70.005 is half a tick from the 70.01 that another journal makes of it. */
function priceTolerance({ route, symbol }: StoredFill): number {
  const rounding = route === 'export' ? (findContract(symbol)?.tickSize ?? 0) / 2 : 0;
  return rounding + PRICE_TOLERANCE;
}

type Result = Pick<FillColumns, 'symbol' | 'grossPnl'>;

/** A micro may have come in under its full-size symbol: from the same prices, only the same trade has the same result. */
function isSameSymbol(one: Result, other: Result): boolean {
  return (
    one.symbol === other.symbol ||
    (one.grossPnl === other.grossPnl && marketRoot(one.symbol) === marketRoot(other.symbol))
  );
}
