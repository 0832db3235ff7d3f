import { sumOf } from '../../stats/average';
import { clockTime } from '../../time/clockTime';
import { initialRisk } from '../../trades/risk';
import type { StoredTrade } from '../../trades/trade';
import { roundCents } from '../../values/money';
import { percentile } from '../../values/percentile';
import { contractsOf, type Exit, exitsInOrder, isGain } from './partialExit';

/** How the trader took part of a position off with a profit before the rest. */
export type EarlyExits = {
  /** Of the position, in the median of the trades where that was done. */
  share: number;
  /** In R, how much more it would have made at the last exit. */
  missed: number;
};

/** Of the trades with a risk; null where nothing was taken off early. */
export function earlyExits(trades: readonly StoredTrade[]): EarlyExits | null {
  const shares: number[] = [];
  let missed = 0;
  for (const trade of trades) {
    const early = takenEarly(trade);
    const risk = early && initialRisk(trade);
    if (!risk) continue;
    shares.push(early.quantity / trade.quantity);
    missed += early.missed / risk;
  }
  shares.sort((a, b) => a - b);
  return shares.length === 0 ? null : { share: percentile(shares, 0.5), missed: roundCents(missed) };
}

/** The trade as it would have gone had nothing been taken off early. */
export function withoutEarlyExits(trade: StoredTrade): StoredTrade {
  const early = takenEarly(trade);
  return early ? { ...trade, grossPnl: roundCents(trade.grossPnl + early.missed) } : trade;
}

function takenEarly(trade: StoredTrade): { quantity: number; missed: number } | null {
  const exits = exitsInOrder(trade);
  const last = exits?.at(-1);
  if (!exits || !last) return null;
  const early = exits.filter((exit) => isGain(exit) && !isSameOrder(exit, last));
  if (early.length === 0) return null;
  const missed = sumOf(early.map(({ quantity, each }) => quantity * (last.each - each)));
  return { quantity: contractsOf(early), missed };
}

const SECOND = 1000;

/** An order is often filled at several prices within a moment, or at its one price little by little. */
function isSameOrder(exit: Exit, last: Exit): boolean {
  return roundCents(exit.each) === roundCents(last.each) || clockTime(last.time) - clockTime(exit.time) < SECOND;
}
