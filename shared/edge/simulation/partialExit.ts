import { findContract, pointValue } from '../../trades/contracts';
import { initialRisk, netPnl, type RMode, toR } from '../../trades/risk';
import type { StoredTrade, TradeExit } from '../../trades/trade';
import { compareText } from '../../values/compareText';
import { roundCents, roundSum } from '../../values/money';

/** Takes a share of the position off once the trade is so many R in front. */
export type PartialExit = { share: number; atR: number };

type PartialOutcome = {
  net: number;
  r: number | null;
  /** The partial exit happened. */
  taken: boolean;
};

// Keeps 0.7 of 10 contracts at 7, and a level that was just touched at reached.
const NOISE = 1e-9;

/** The trade's result had it taken the partial exit; it needs a second contract and an open profit that reached it. */
export function withPartial(
  trade: StoredTrade,
  partial: PartialExit | null,
  rMode: RMode,
  /** By which the result counts in R. */
  counted = initialRisk(trade),
): PartialOutcome {
  const split = partial && splitOf(trade, partial.share, initialRisk(trade));
  const changed = split && grossAt(split, partial.atR);
  const position = { grossPnl: changed ?? split?.untaken ?? trade.grossPnl, commission: trade.commission };
  return { net: netPnl(position), r: rOf(position, counted, rMode), taken: changed !== null };
}

/** A position of which some contracts are to leave at a partial exit. */
type Split = {
  /** What they make for each R of its level. */
  perR: number;
  /** Gross P&L of the others, as they left. */
  rest: number;
  /** The highest level that was reached. */
  highestR: number;
  /** Gross P&L where the level wasn't reached. */
  untaken: number;
};

/**
 * The position in two, the share being what is taken off; null when it can't be split. The new partial exit takes the
 * place of the trader's own: the contracts that left first with a profit wait for it, if need be until the last exit.
 */
export function splitOf(trade: StoredTrade, share: number, risk: number | null): Split | null {
  const { quantity, grossPnl, maxOpenProfit } = trade;
  if (!risk || risk < 0 || quantity < 2) return null;
  const exits = exitsInOrder(trade);
  if (!exits) return null;
  // What was cut at a loss before the trade turned had left by then.
  const firstGain = Math.max(0, exits.findIndex(isGain));
  const open = exits.slice(firstGain);
  const contracts = Math.min(Math.floor(share * quantity + NOISE), contractsOf(open) - 1);
  if (contracts <= 0) return null;
  const last = exits.at(-1)?.each ?? 0;
  let left = contracts;
  let rest = grossPnl;
  let untaken = grossPnl;
  for (const exit of open) {
    const count = Math.min(left, exit.quantity);
    rest -= count * exit.each;
    if (isGain(exit)) untaken += count * (last - exit.each);
    left -= count;
  }
  const best = exits.reduce((best, { each }) => Math.max(best, roundCents(each * quantity)), maxOpenProfit);
  return { perR: (contracts / quantity) * risk, rest, highestR: (best + NOISE) / risk, untaken: roundCents(untaken) };
}

export type Exit = Pick<TradeExit, 'quantity' | 'time'> & {
  /** Gross P&L of each contract. */
  each: number;
};

export function isGain({ each }: Exit): boolean {
  return roundCents(each) > 0;
}

/**
 * A trade's exits, the first ones ahead; one where they don't add up to the position, as after another journal's
 * reversal. Null when nothing tells what each of them made.
 */
export function exitsInOrder(trade: StoredTrade): Exit[] | null {
  const { quantity, exits, exitTime, grossPnl } = trade;
  const each = grossPnl / quantity;
  if (exits.length < 2 || contractsOf(exits) !== quantity) return [{ quantity, time: exitTime, each }];
  const average = exits.reduce((sum, exit) => sum + exit.price * exit.quantity, 0) / quantity;
  const point = perPoint(trade, average);
  if (point === null) return null;
  return exits
    .map(({ quantity, time, price }) => ({ quantity, time, each: each + (price - average) * point }))
    .sort((a, b) => compareText(a.time, b.time));
}

export function contractsOf(exits: readonly Pick<TradeExit, 'quantity'>[]): number {
  return exits.reduce((sum, { quantity }) => sum + quantity, 0);
}

/** What a contract makes when the price rises by 1. Where its size isn't known, the trade's own result tells. */
function perPoint(
  { symbol, direction, entryPrice, quantity, grossPnl }: StoredTrade,
  averageExit: number,
): number | null {
  const spec = findContract(symbol);
  if (spec) return (direction === 'long' ? 1 : -1) * pointValue(spec);
  const moved = roundSum((averageExit - entryPrice) * quantity);
  return moved === 0 ? null : grossPnl / moved;
}

/** The gross P&L with the partial exit, or null when it didn't happen. */
export function grossAt({ perR, rest, highestR }: Split, atR: number): number | null {
  return atR <= highestR ? roundCents(atR * perR + rest) : null;
}

export function rOf(
  position: Pick<StoredTrade, 'grossPnl' | 'commission'>,
  risk: number | null,
  rMode: RMode,
): number | null {
  return toR(rMode === 'net' ? netPnl(position) : position.grossPnl, risk);
}
