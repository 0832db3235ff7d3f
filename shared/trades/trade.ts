import { isFiniteNumber, isId, isListOf, isRecord } from '../values/checks';
import { ownEntry } from '../values/ownEntry';
import type { PostExit, PriceExcursion } from './excursions';

export type Direction = 'long' | 'short';

/** One exit fill; the time is the platform's wall clock. */
export type TradeExit = { quantity: number; price: number; time: string };

/** What an importer hands to the trade store, one per finished trade. */
export type ImportedTrade = {
  platform: string;
  /** The companion study's id of the first entry fill. */
  sourceId?: string;
  account: string;
  symbol: string;
  contract: string;
  isSim: boolean;
  direction: Direction;
  entryTime: string;
  exitTime: string;
  quantity: number;
  entryPrice: number;
  /** The entry price as it stands in the trade's key, where it isn't the entry price itself. */
  keyPrice?: number;
  exitPrice: number;
  exits: TradeExit[];
  /** The moments of its fills, from a source that tells them: a clock that is set back shows some times twice. */
  moments?: number[];
  grossPnl: number;
  commission: number;
  maxOpenProfit: number;
  maxOpenLoss: number;
  stopPrice: number | null;
  targetPrice?: number | null;
  note: string;
  /** The symbol the platform reported, when a micro came in under its full-size symbol. */
  reportedSymbol?: string;
};

/** What became of a saved batch; the three counts add up to the number of trades handed in. */
export type SaveResult = { added: number; duplicates: number; blocked: number; importedAt: string };

export type ExcursionSource = 'import' | 'price';

/** An item of the trader's lists on a trade, with its score where the item is a gauge. */
export type TradeTag = { tagId: number; score: number | null };
export type TradeValue = { name: string; value: number };

/** A trade as the store hands it to the pages and the exports. */
export type StoredTrade = {
  id: number;
  platform: string;
  account: string;
  symbol: string;
  contract: string;
  isSim: boolean;
  accountName: string;
  direction: Direction;
  entryTime: string;
  exitTime: string;
  quantity: number;
  entryPrice: number;
  exitPrice: number;
  exits: TradeExit[];
  grossPnl: number;
  commission: number;
  importedCommission: number;
  maxOpenProfit: number;
  maxOpenLoss: number;
  importedMaxOpenProfit: number;
  importedMaxOpenLoss: number;
  /** Whether the file that brought the trade, or a later one, told these two. */
  hasImportedExcursion: boolean;
  priceExcursion: PriceExcursion | null;
  excursionChoice: ExcursionSource | null;
  excursionSource: ExcursionSource;
  note: string;
  journalNote: string;
  bookmarked: boolean;
  stopPrice: number | null;
  importedStopPrice: number | null;
  stopCopiedFrom: string | null;
  stopOverride: number | null;
  targetPrice: number | null;
  importedTargetPrice: number | null;
  targetOverride: number | null;
  riskOverride: number | null;
  commissionOverride: number | null;
  screenshotCount: number;
  edited: boolean;
  reportedSymbol?: string;
  postExit: PostExit | null;
  tags: TradeTag[];
  values: TradeValue[];
};

/** The fields that the trader adds to a trade; null clears an override. */
export type JournalChanges = Partial<
  Pick<
    StoredTrade,
    'journalNote' | 'bookmarked' | 'stopOverride' | 'targetOverride' | 'riskOverride' | 'commissionOverride'
  >
>;

const CHANGE_CHECKS: Record<keyof JournalChanges, (value: unknown) => boolean> = {
  journalNote: (value) => value === undefined || typeof value === 'string',
  bookmarked: (value) => value === undefined || typeof value === 'boolean',
  stopOverride: (value) => isOptionalAmount(value, (amount) => amount > 0),
  targetOverride: (value) => isOptionalAmount(value, (amount) => amount > 0),
  riskOverride: (value) => isOptionalAmount(value, (amount) => amount > 0),
  commissionOverride: (value) => isOptionalAmount(value, (amount) => amount >= 0),
};

export function isJournalChanges(value: unknown): value is JournalChanges {
  return (
    isRecord(value) && Object.entries(value).every(([key, change]) => ownEntry(CHANGE_CHECKS, key)?.(change) === true)
  );
}

function isOptionalAmount(value: unknown, test: (amount: number) => boolean): value is number | null | undefined {
  return value === undefined || value === null || (isFiniteNumber(value) && test(value));
}

export const MAX_TRADE_IDS = 100_000;

export function isTradeIdList(value: unknown): value is number[] {
  return isListOf(value, isId, MAX_TRADE_IDS, 1);
}

/** A trade in the Deleted bin. */
export type DeletedTrade = {
  id: number;
  symbol: string;
  direction: Direction;
  account: string;
  /** As the trader calls it. */
  accountName: string;
  entryTime: string;
  netPnl: number;
  deletedAt: string;
};
