import { sumOf } from '../../stats/average';
import { findContract } from '../../trades/contracts';
import { initialRisk, netPnl, type RMode, toR } from '../../trades/risk';
import type { StoredTrade } from '../../trades/trade';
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
export function withPartial(trade: StoredTrade, partial: PartialExit | null, rMode: RMode): PartialOutcome {
  const risk = initialRisk(trade);
  const changed = partial && grossWith(trade, partsOf(trade, partial.share), risk, partial.atR);
  const position = { grossPnl: changed ?? trade.grossPnl, commission: trade.commission };
  return { net: netPnl(position), r: rOf(position, risk, rMode), taken: changed !== null };
}

/** A position whose first contracts leave at a partial exit. */
type Parts = {
  /** Share of the position that they are. */
  off: number;
  /** Gross P&L of the others, as they left. */
  rest: number;
};

/** The position in two, the share being what is taken off; null when it can't be split. */
export function partsOf(trade: StoredTrade, share: number): Parts | null {
  const { quantity, grossPnl } = trade;
  const contracts = Math.min(Math.floor(share * quantity + NOISE), quantity - 1);
  if (contracts <= 0) return null;
  const off = contracts / quantity;
  return { off, rest: (1 - off) * grossPnl - aheadOfAverage(trade, contracts) };
}

/** How much more the contracts that left first made than as many others on average. */
function aheadOfAverage(trade: StoredTrade, contracts: number): number {
  const { quantity, exits } = trade;
  if (exits.length < 2) return 0;
  const average = sumOf(exits.map((exit) => exit.price * exit.quantity)) / quantity;
  let left = contracts;
  let points = 0;
  for (const exit of exits.toSorted((a, b) => compareText(a.time, b.time))) {
    const count = Math.min(left, exit.quantity);
    points += (exit.price - average) * count;
    left -= count;
  }
  return points * perPoint(trade, average);
}

/** What a contract makes when the price rises by 1. Where its size isn't known, the trade's own result tells. */
function perPoint({ symbol, direction, entryPrice, quantity, grossPnl }: StoredTrade, averageExit: number): number {
  const spec = findContract(symbol);
  if (spec) return ((direction === 'long' ? 1 : -1) * spec.tickValue) / spec.tickSize;
  const moved = roundSum((averageExit - entryPrice) * quantity);
  return moved === 0 ? 0 : grossPnl / moved;
}

/** The gross P&L with the partial exit, or null when it didn't happen. */
export function grossWith(
  { maxOpenProfit }: Pick<StoredTrade, 'maxOpenProfit'>,
  parts: Parts | null,
  risk: number | null,
  atR: number,
): number | null {
  if (!parts || !risk || risk < 0 || maxOpenProfit < atR * risk - NOISE) return null;
  return roundCents(parts.off * atR * risk + parts.rest);
}

export function rOf(
  position: Pick<StoredTrade, 'grossPnl' | 'commission'>,
  risk: number | null,
  rMode: RMode,
): number | null {
  return toR(rMode === 'net' ? netPnl(position) : position.grossPnl, risk);
}
