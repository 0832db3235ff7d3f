import { initialRisk, netPnl, type RMode, toR } from '../../trades/risk';
import type { StoredTrade } from '../../trades/trade';
import { roundCents } from '../../values/money';

/** Takes a share of the position off once the trade is so many R in front. */
export type PartialExit = { share: number; atR: number };

export type PartialOutcome = {
  net: number;
  r: number | null;
  /** The partial exit happened. */
  taken: boolean;
};

type Position = Pick<StoredTrade, 'grossPnl' | 'commission' | 'quantity' | 'maxOpenProfit'>;

// Keeps 0.7 of 10 contracts at 7, and a level that was just touched at reached.
const NOISE = 1e-9;

/** The trade's result had it taken the partial exit; it needs a second contract and an open profit that reached it. */
export function withPartial(trade: StoredTrade, partial: PartialExit | null, rMode: RMode): PartialOutcome {
  return partialOutcome(trade, initialRisk(trade), partial, rMode);
}

/** As `withPartial`, for whoever tries many exits and looks up the risk once. */
export function partialOutcome(
  position: Position,
  risk: number | null,
  partial: PartialExit | null,
  rMode: RMode,
): PartialOutcome {
  const changed = partial && risk !== null && risk > 0 ? grossWith(position, partial, risk) : null;
  const grossPnl = changed ?? position.grossPnl;
  const net = netPnl({ grossPnl, commission: position.commission });
  return { net, r: toR(rMode === 'net' ? net : grossPnl, risk), taken: changed !== null };
}

/** The gross P&L with the partial exit, or null when it didn't happen. */
function grossWith({ quantity, maxOpenProfit, grossPnl }: Position, { share, atR }: PartialExit, risk: number) {
  const off = Math.min(Math.floor(share * quantity + NOISE), quantity - 1);
  if (off <= 0 || maxOpenProfit < atR * risk - NOISE) return null;
  const part = off / quantity;
  return roundCents(part * atR * risk + (1 - part) * grossPnl);
}
