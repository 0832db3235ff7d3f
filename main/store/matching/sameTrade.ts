import { findContract, marketRoot } from '../../../shared/trades/contracts';
import type { ComparedTrade, Incoming, KnownTrade } from './comparedTrades';
import { isWithinSecond, movedTime } from './entryWindow';
import { roundKeyPrice } from './tradeKey';

/**
 * How alike are an incoming and a stored record? Answers what tells them apart, the weightiest first, or nothing where they
 * can't be the same trade.
 */
export function differencesOf(incoming: Incoming, stored: KnownTrade): number[] | undefined {
  if (!isSameTrade(incoming, stored)) return undefined;
  const { trade, key } = incoming;
  return [
    trade.sourceId && trade.sourceId === stored.sourceId ? 0 : 1,
    priceDifference(trade.entryPrice, stored.entryPrice),
    priceDifference(trade.exitPrice, stored.exitPrice ?? trade.exitPrice),
    key === stored.key ? 0 : 1,
    // The trader may have corrected it to what its neighbour is.
    stored.key === null ? 1 : 0,
    timeDifference(trade.entryTime, stored.entryTime) + timeDifference(trade.exitTime, stored.exitTime ?? ''),
    stored.deleted ? 1 : 0,
    trade.symbol === stored.symbol ? 0 : 1,
  ];
}

/**
 * Whether two records can be the same trade. A replayed day can repeat a simulated trade's key, unless that holds the study's
 * id: then its exit must agree, too.
 */
function isSameTrade({ trade, key, route }: Incoming, stored: KnownTrade): boolean {
  if (key === stored.key) return !trade.isSim || Boolean(trade.sourceId) || isSameExitPrice(trade, stored);
  const areListed = route === 'list' && stored.route === 'list';
  return (
    trade.account === stored.account &&
    mayBeSameProduct(trade, stored) &&
    trade.direction === stored.direction &&
    isSameSize(trade, stored) &&
    isSameEntryPrice(trade, stored) &&
    isSameExitPrice(trade, stored) &&
    (areListed ? isSameLine(trade, stored) : isSameMoment(trade, stored))
  );
}

/** A micro may have come in under its full-size symbol: from the same prices, only the same trade has the same result. */
function mayBeSameProduct(trade: ComparedTrade, stored: KnownTrade): boolean {
  return isSameProduct(trade, stored) || (isSameResult(trade, stored) && isSameMarket(trade, stored));
}

type Named = { symbol: string; contract: string };

/** A product outside the contract table may have another name with each route, but its contract has only one. */
export function isSameMarket(one: Named, other: Named): boolean {
  return marketRoot(one.symbol) === marketRoot(other.symbol) || one.contract === other.contract;
}

/** The same market in the same size. */
export function isSameProduct(one: Named, other: Named): boolean {
  return findContract(one.symbol) === findContract(other.symbol) && isSameMarket(one, other);
}

/** Another journal may know the exits of a position only in part, but the result of them all. */
function isSameSize(trade: ComparedTrade, stored: KnownTrade): boolean {
  const isPart = stored.route === 'export' && stored.quantity < trade.quantity && isSameResult(trade, stored);
  return trade.quantity === stored.quantity || isPart;
}

/** Where the tick isn't known, a rounded average is told only by the same exit with the same result. */
function isSameEntryPrice(trade: ComparedTrade, stored: KnownTrade): boolean {
  if (findContract(stored.symbol)) return isSamePrice(trade, stored, 'entryPrice');
  if (roundKeyPrice(trade.entryPrice) === roundKeyPrice(stored.entryPrice)) return true;
  return isSameResult(trade, stored) && isSamePrice(trade, stored, 'exitPrice');
}

function isSameExitPrice(trade: ComparedTrade, stored: KnownTrade): boolean {
  return stored.exitPrice === null || isSameResult(trade, stored) || isSamePrice(trade, stored, 'exitPrice');
}

/** It may have been worked out anew since, by another value per tick or in another currency. */
function isSameResult(trade: ComparedTrade, stored: KnownTrade): boolean {
  return trade.grossPnl === stored.grossPnl;
}

/** For a product that isn't in the contract table. */
const SMALL_TICK = 0.0001;

/** Rounding moves an average by half a tick at most; what is smaller comes from reckoning. */
function isSamePrice(trade: ComparedTrade, stored: KnownTrade, name: 'entryPrice' | 'exitPrice'): boolean {
  const tick = findContract(stored.symbol)?.tickSize ?? SMALL_TICK;
  const ticks = Math.abs(trade[name] - (stored[name] ?? Number.NaN)) / tick;
  return ticks < 0.01 || (ticks < 0.51 && mayBeRounded(trade, stored));
}

/** The averages of two replays can be as near: those of one trade have the same result, or the exit that the study tells. */
function mayBeRounded(trade: ComparedTrade, stored: KnownTrade): boolean {
  if (!trade.isSim || stored.route === 'export' || isSameResult(trade, stored)) return true;
  return Boolean(trade.sourceId || stored.sourceId) && isSameExitTime(trade, stored);
}

/** The study knows its own trades by their first fills. All others may be told up to a second apart. */
function isSameMoment(trade: ComparedTrade, stored: KnownTrade): boolean {
  const isNear = isWithinSecond(trade.entryTime, stored.entryTime);
  return trade.sourceId && stored.sourceId ? isSameFill(trade, stored.sourceId, isNear) : isNear;
}

/** Two lists name the contract alike, and tell the same time, if with other digits. None tells what the trader corrected. */
function isSameLine({ contract, entryTime }: ComparedTrade, stored: KnownTrade): boolean {
  const isSameTime = entryTime.startsWith(stored.entryTime) || stored.entryTime.startsWith(entryTime);
  // What was removed for good stays out under any name.
  const isSameContract = contract === stored.contract || stored.id < 0;
  return isSameTime && isSameContract && stored.key !== null;
}

/**
 * A second installation of Sierra Chart gives the same order another number, but its execution the same id. Only a replay
 * may repeat that of another trade. The study once gave executions other ids, so that the order tells, too, but only within
 * a second: it can begin several trades.
 */
function isSameFill({ sourceId, isSim }: ComparedTrade, storedId: string, isNear: boolean): boolean {
  const [order, execution] = sourceId?.split('|') ?? [];
  const [storedOrder, storedExecution] = storedId.split('|');
  return execution === storedExecution ? order === storedOrder || !isSim : order === storedOrder && isNear;
}

const HOUR = 60 * 60_000;

/** Whether two records of a trade tell the same time for its exit. A clock may be changed while it is held. */
export function isSameExitTime({ exitTime }: ComparedTrade, stored: KnownTrade): boolean {
  const storedTime = stored.exitTime ?? exitTime;
  return [0, -HOUR, HOUR].some((change) => isWithinSecond(movedTime(exitTime, change), storedTime));
}

/** To find the nearest of several prices; finer than any tick is only the rounding of an average. */
export function priceDifference(price: number, other: number): number {
  return Math.round(Math.abs(price - other) * 1e8);
}

/**
 * A Trades list or another journal may hold whole seconds only, so that a trade of the same second is nearer than one of
 * the next.
 */
export function timeDifference(time: string, other: string): number {
  if (time.slice(0, 23) === other.slice(0, 23)) return 0;
  if (time.slice(0, 19) === other.slice(0, 19)) return 1;
  return isWithinSecond(time, other) ? 2 : 3;
}
