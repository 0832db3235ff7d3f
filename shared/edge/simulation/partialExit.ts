import { initialRisk, netPnl, type RMode, toR } from '../../trades/risk';
import type { StoredTrade } from '../../trades/trade';
import { roundCents } from '../../values/money';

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
  const changed = partial && grossWith(trade, risk, partial.share, partial.atR);
  const position = { grossPnl: changed ?? trade.grossPnl, commission: trade.commission };
  return { net: netPnl(position), r: rOf(position, risk, rMode), taken: changed !== null };
}

/** The gross P&L with the partial exit, or null when it didn't happen. */
export function grossWith(
  { quantity, maxOpenProfit, grossPnl }: Pick<StoredTrade, 'grossPnl' | 'quantity' | 'maxOpenProfit'>,
  risk: number | null,
  share: number,
  atR: number,
): number | null {
  const off = Math.min(Math.floor(share * quantity + NOISE), quantity - 1);
  if (!risk || risk < 0 || off <= 0 || maxOpenProfit < atR * risk - NOISE) return null;
  const part = off / quantity;
  return roundCents(part * atR * risk + (1 - part) * grossPnl);
}

export function rOf(
  position: Pick<StoredTrade, 'grossPnl' | 'commission'>,
  risk: number | null,
  rMode: RMode,
): number | null {
  return toR(rMode === 'net' ? netPnl(position) : position.grossPnl, risk);
}
