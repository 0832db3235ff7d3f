import type { TradeExit } from '../../../shared/trades/trade';

/** What a trade's P&L path hangs on. */
export type PathOwner = {
  entryTime: string;
  entryPrice: number;
  quantity: number;
  exits: TradeExit[];
  stopPrice: number | null;
};

/** A stored path fits its trade as long as it carries this text, so the text must come out the same for ever. */
export function pnlPathKey(owner: PathOwner): string {
  return `${pnlPathKeyStart(owner)}${owner.stopPrice}]`;
}

/** The text up to the stop, on which only the path after the exit hangs. */
export function pnlPathKeyStart({ entryTime, entryPrice, quantity, exits }: PathOwner): string {
  return `${JSON.stringify([entryTime, entryPrice, quantity, exits]).slice(0, -1)},`;
}
