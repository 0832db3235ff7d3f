import type { Direction } from '../../../shared/trades/trade';

/** How a trade came in: by a Trades list, by the companion study or by another journal's export. */
export type Route = 'list' | 'study' | 'export';

/** What a trade is compared by, as the columns of a stored one hold it. */
export type FillColumns = {
  account: string;
  symbol: string;
  direction: Direction;
  quantity: number;
  entryPrice: number;
  entryTime: string;
  grossPnl: number;
  sourceId: string | null;
};

/** A stored trade, or the memory of one that was removed for good. */
export type StoredFill = FillColumns & {
  route: Route;
  /** Without its number; null for a trade as the trader has corrected it. */
  key: string | null;
  deleted: boolean;
  /** Null where it isn't known, as of removed trades. */
  contract: string | null;
  exitPrice: number | null;
  exitTime: string | null;
};

/** What an incoming trade is compared by; only the study gives an id. */
export type ImportedFill = Omit<FillColumns, 'sourceId'> & {
  sourceId?: string | null;
  contract: string;
  isSim: boolean;
  exitTime: string;
  exitPrice: number;
};

/** A trade of a batch, by its place there. */
export type Incoming = {
  index: number;
  trade: ImportedFill;
  key: string;
  route: Route;
  /** Where it is told as on another clock, how far from the usual distance. */
  clockChange: number;
};
