import type { StoredTrade } from '../trades/trade';

/** A trade's result in the unit that a page shows: its net P&L, or its R. */
export type ValueFunction = (trade: StoredTrade) => number;
