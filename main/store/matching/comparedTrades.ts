import type { Direction } from '../../../shared/trades/trade';

/** How a trade came in: by a Trades list, by the companion study or by another journal's export. */
export type Route = 'list' | 'study' | 'export';

/** What a trade is compared by, as the columns of a stored one hold it. */
export type ComparedColumns = {
  account: string;
  symbol: string;
  direction: Direction;
  quantity: number;
  entryPrice: number;
  entryTime: string;
  grossPnl: number;
  sourceId: string | null;
};

/** What the journal has of a trade, be it only that it was removed for good. */
export type KnownTrade = ComparedColumns & {
  /** Below zero for one that was removed for good. */
  id: number;
  route: Route;
  tradeKey: string;
  /** The same without its number; null for a trade as the trader has corrected it. */
  key: string | null;
  deleted: boolean;
  /** The trader has corrected it by hand. */
  isEdited: boolean;
  contract: string;
  /** Null where it isn't known, as of removed trades. */
  exitPrice: number | null;
  exitTime: string | null;
  commission: number;
  importedStop: number | null;
  maxOpenProfit: number;
  maxOpenLoss: number;
};

/** What an incoming trade is compared by; only the study gives an id. */
export type ComparedTrade = Omit<ComparedColumns, 'sourceId'> & {
  sourceId?: string | null;
  contract: string;
  isSim: boolean;
  exitTime: string;
  exitPrice: number;
};

/** A trade of a batch, by its place there. */
export type Incoming = {
  index: number;
  trade: ComparedTrade;
  key: string;
  route: Route;
};
