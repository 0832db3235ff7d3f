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
export function pnlPathKey({ entryTime, entryPrice, quantity, exits, stopPrice }: PathOwner): string {
  return JSON.stringify([entryTime, entryPrice, quantity, exits, stopPrice]);
}
