import { formatDateTime } from '../values/format';
import type { StoredTrade } from './trade';

/** The trades behind a figure, a bar or a cell that was clicked. */
export type TradeGroup = {
  title: string;
  ids: number[];
  /** The trade to open at once. */
  tradeId?: number;
  /** The trade to point out in the list. */
  focusId?: number;
};

export function group(title: string, trades: readonly Pick<StoredTrade, 'id'>[]): TradeGroup {
  return { title, ids: trades.map(({ id }) => id) };
}

export function single(trade: Pick<StoredTrade, 'id' | 'symbol' | 'entryTime'>): TradeGroup {
  return { title: `${trade.symbol} · ${formatDateTime(trade.entryTime)}`, ids: [trade.id], tradeId: trade.id };
}
