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

export type StoredFill = FillColumns & {
  route: Route;
  /** Null where it isn't known, as of trades that were removed long ago. */
  exitPrice: number | null;
};

/** What an incoming trade is compared by; only the study gives an id. */
export type ImportedFill = Omit<FillColumns, 'sourceId'> & {
  sourceId?: string | null;
  isSim: boolean;
  exitTime: string;
  exitPrice: number;
};

export type SameTradeFinder<Stored> = (trade: ImportedFill) => Stored[];

const ONE_SECOND = 1000;
const PRICE_TOLERANCE = 0.000001;

/** Finds the stored rows that have the same fills as an incoming trade. */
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
    // A changed time zone moves all that the study reports.
    if (route === 'study' && trade.sourceId) {
      for (const row of bySourceId.get(trade.sourceId) ?? []) found.add(row);
    }
    return [...found].filter((row) => isSamePosition(row, trade) && sameFills(trade, route, row));
  };
}

/** Whether two records of one position can be the same fills. Other routes write times and averages their own way. */
function sameFills(trade: ImportedFill, route: Route, stored: StoredFill): boolean {
  if (route === 'study') return !trade.sourceId || !stored.sourceId || isSameFill(trade, stored.sourceId);
  return stored.route !== 'list' || isRewritten(trade, stored);
}

/** Each installation of Sierra Chart numbers its orders by itself, and a replay may repeat the ids of others' executions. */
function isSameFill({ sourceId, isSim }: ImportedFill, storedId: string): boolean {
  const [order, execution] = sourceId?.split('|') ?? [];
  const [storedOrder, storedExecution] = storedId.split('|');
  return order === storedOrder || (!isSim && execution === storedExecution);
}

/** A list that tells the same time as before has the trade's key. */
function isRewritten(trade: ImportedFill, stored: StoredFill): boolean {
  const [short = '', long = ''] = [trade.entryTime, stored.entryTime].sort();
  return short !== long && long.startsWith(short) && trade.grossPnl === stored.grossPnl;
}

export type Span = { from: string; to: string; sourceIds: string };

/** Between which entry times, or with which fills of the study, stored trades can be the same as those of a batch. */
export function batchSpan(batch: readonly ImportedFill[], within = ONE_SECOND): Span {
  let [first, last] = [batch[0]?.entryTime ?? '', ''];
  for (const { entryTime } of batch) {
    if (entryTime < first) first = entryTime;
    if (entryTime > last) last = entryTime;
  }
  const [from] = entryWindow(first, within);
  const [, to] = entryWindow(last, within);
  return { from, to, sourceIds: JSON.stringify(batch.flatMap((trade) => trade.sourceId || [])) };
}

/** The earliest and the latest entry time text that count as the same moment. */
export function entryWindow(entryTime: string, within = ONE_SECOND): [from: string, to: string] {
  return [movedTime(entryTime, -within), movedTime(entryTime, within)];
}

export function movedTime(time: string, by: number): string {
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

export function isSamePosition(row: StoredFill, trade: ImportedFill): boolean {
  return (
    row.account === trade.account &&
    isSameSymbol(row, trade) &&
    row.direction === trade.direction &&
    isSameQuantity(row, trade) &&
    isSamePrice(row, row.entryPrice, trade.entryPrice) &&
    (!trade.isSim || isSameExit(row, trade))
  );
}

/** A day can be replayed several times: the same entry may have another exit each time. */
export function isSameExit(row: StoredFill, { exitPrice, grossPnl }: ImportedFill): boolean {
  return row.exitPrice === null || row.grossPnl === grossPnl || isSamePrice(row, row.exitPrice, exitPrice);
}

/** Another journal may know the exits of a position only in part, but the result of them all. */
function isSameQuantity(row: StoredFill, { quantity, grossPnl }: ImportedFill): boolean {
  return row.quantity === quantity || (row.route === 'export' && row.quantity < quantity && row.grossPnl === grossPnl);
}

/** Crude oil's average of 70.005 is half a tick from the 70.01 that another journal makes of it. */
function isSamePrice({ route, symbol }: StoredFill, stored: number, price: number): boolean {
  const rounding = route === 'export' ? (findContract(symbol)?.tickSize ?? 0) / 2 : 0;
  return Math.abs(stored - price) < rounding + PRICE_TOLERANCE;
}

type Result = Pick<FillColumns, 'symbol' | 'grossPnl'>;

/** A micro may have come in under its full-size symbol: from the same prices, only the same trade has the same result. */
function isSameSymbol(one: Result, other: Result): boolean {
  return (
    one.symbol === other.symbol ||
    (one.grossPnl === other.grossPnl && marketRoot(one.symbol) === marketRoot(other.symbol))
  );
}
