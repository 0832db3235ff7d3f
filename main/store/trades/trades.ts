import { byEntry } from '../../../shared/trades/entryOrder';
import { isExcursionSource, isPostExitEnd } from '../../../shared/trades/excursions';
import type { Direction, ExcursionSource, StoredTrade, TradeTag, TradeValue } from '../../../shared/trades/trade';
import { isRecord } from '../../../shared/values/checks';
import { addToGroup } from '../../../shared/values/groupBy';
import type { Journal } from '../database';
import { routeOf } from '../matching/storedFills';
import { readSetting } from '../settings';
import { importedFields } from './importedFields';
import { isExcursionTold } from './isExcursionTold';
import { readableTime } from './readableTime';
import { readExits } from './tradeExits';

/** Every trade that is not deleted, latest entry first. */
export function listTrades(journal: Journal): StoredTrade[] {
  return getTrades(journal, listTradeIds(journal)).sort((a, b) => byEntry(b, a));
}

/** The ids of every trade that is not deleted, the newest records first. */
export function listTradeIds(journal: Journal): number[] {
  return journal.prepare<[], number>('SELECT id FROM trades WHERE deleted_at IS NULL ORDER BY id DESC').pluck().all();
}

/** The live trades among the ids, in the order given. */
export function getTrades(journal: Journal, ids: readonly number[]): StoredTrade[] {
  const byId = new Map(readTrades(journal, ids).map((trade) => [trade.id, trade]));
  return ids.flatMap((id) => byId.get(id) ?? []);
}

export function getTrade(journal: Journal, id: number): StoredTrade | undefined {
  return getTrades(journal, [id])[0];
}

/** Reads the live trades among the ids with what belongs to them, joined here. */
function readTrades(journal: Journal, ids: readonly number[]): StoredTrade[] {
  const list = JSON.stringify(ids);

  const tags = new Map<number, TradeTag[]>();
  // Most have no score: all trades with such an item share one object, which takes less to make, send and keep.
  const plainTags = new Map(liveTagIds(journal).map((tagId): [number, TradeTag] => [tagId, { tagId, score: null }]));
  const tagRows = journal
    .prepare<[string], [tradeId: number, tagId: number, score: number | null]>(
      `SELECT trade_id, tag_id, score FROM trade_tags
      WHERE trade_id IN (SELECT value FROM json_each(?)) ORDER BY trade_id, tag_id`,
    )
    .raw()
    .all(list);
  for (const [tradeId, tagId, score] of tagRows) {
    const plain = plainTags.get(tagId);
    if (plain) addToGroup(tags, tradeId, score === null ? plain : { tagId, score });
  }

  const values = new Map<number, TradeValue[]>();
  const valueRows = journal
    .prepare<[string], [tradeId: number, name: string, value: number]>(
      `SELECT trade_id, name, value FROM trade_values
      WHERE trade_id IN (SELECT value FROM json_each(?)) ORDER BY name COLLATE NOCASE`,
    )
    .raw()
    .all(list);
  for (const [tradeId, name, value] of valueRows) addToGroup(values, tradeId, { name, value });

  const source = excursionDefault(journal);
  return journal
    .prepare<[string], TradeRow>(
      `SELECT ${TRADE_COLUMNS}
      FROM trades LEFT JOIN accounts ON accounts.name = trades.account
      WHERE trades.deleted_at IS NULL AND trades.id IN (SELECT value FROM json_each(?))`,
    )
    .raw()
    .all(list)
    .map((row) => toStoredTrade(row, tags.get(row[0]) ?? [], source, values.get(row[0]) ?? []));
}

const TRADE_COLUMNS = `trades.id, platform, account, symbol, contract, COALESCE(accounts.is_sim, trades.is_sim),
  COALESCE(accounts.display_name, trades.account), direction, entry_time, exit_time, quantity, entry_price,
  exit_price, exits_json, gross_pnl, COALESCE(rate_commission, commission), max_open_profit, max_open_loss,
  price_mfe, price_mae, price_file, excursion_choice, note, journal_note, bookmarked, imported_stop, copied_stop,
  copied_stop_account, stop_override, imported_target, target_override, risk_override, commission_override,
  (SELECT COUNT(*) FROM screenshots WHERE trade_id = trades.id AND deleted_at IS NULL),
  original_json, reported_symbol, post_best, post_ticks, post_dollars, post_seconds, post_end, post_until,
  imported_at, source_file`;

type TradeRow = [
  id: number,
  platform: string,
  account: string,
  symbol: string,
  contract: string,
  isSim: number,
  accountName: string,
  direction: Direction,
  entryTime: string,
  exitTime: string,
  quantity: number,
  entryPrice: number,
  exitPrice: number,
  exitsJson: string,
  grossPnl: number,
  importedCommission: number,
  importedMaxOpenProfit: number,
  importedMaxOpenLoss: number,
  priceMfe: number | null,
  priceMae: number | null,
  priceFile: string | null,
  excursionChoice: string | null,
  note: string,
  journalNote: string,
  bookmarked: number,
  importedStop: number | null,
  copiedStop: number | null,
  copiedStopAccount: string | null,
  stopOverride: number | null,
  importedTargetPrice: number | null,
  targetOverride: number | null,
  riskOverride: number | null,
  commissionOverride: number | null,
  screenshotCount: number,
  originalJson: string | null,
  reportedSymbol: string | null,
  postBest: number | null,
  postTicks: number | null,
  postDollars: number | null,
  postSeconds: number | null,
  postEnd: string | null,
  postUntil: string | null,
  importedAt: string,
  sourceFile: string,
];

function liveTagIds(journal: Journal): number[] {
  return journal
    .prepare<[], number>(
      `SELECT tags.id FROM tags JOIN tag_groups ON tag_groups.id = group_id
      WHERE tags.deleted_at IS NULL AND tag_groups.deleted_at IS NULL`,
    )
    .pluck()
    .all();
}

/** The MFE and MAE that trades without a choice of their own show. */
export function excursionDefault(journal: Journal): ExcursionSource {
  const stored = readSetting(journal, 'excursions');
  return isRecord(stored) && isExcursionSource(stored.source) ? stored.source : 'import';
}

function toStoredTrade(
  row: TradeRow,
  tags: TradeTag[],
  defaultSource: ExcursionSource,
  values: TradeValue[],
): StoredTrade {
  const [
    id,
    platform,
    account,
    symbol,
    contract,
    isSim,
    accountName,
    direction,
    entryTime,
    exitTime,
    quantity,
    entryPrice,
    exitPrice,
    exitsJson,
    grossPnl,
    importedCommission,
    importedMaxOpenProfit,
    importedMaxOpenLoss,
    priceMfe,
    priceMae,
    priceFile,
    excursionChoice,
    note,
    journalNote,
    bookmarked,
    importedStop,
    copiedStop,
    copiedStopAccount,
    stopOverride,
    importedTargetPrice,
    targetOverride,
    riskOverride,
    commissionOverride,
    screenshotCount,
    originalJson,
    reportedSymbol,
    postBest,
    postTicks,
    postDollars,
    postSeconds,
    postEnd,
    postUntil,
    importedAt,
    sourceFile,
  ] = row;
  // One damaged record must not keep all the others from being shown.
  const arrival = importedAt.slice(0, 19);
  const entered = readableTime(entryTime, exitTime, arrival);
  const left = readableTime(exitTime, entryTime, arrival);
  const exits = readExits(exitsJson) ?? [{ quantity, price: exitPrice, time: left }];
  for (const exit of exits) exit.time = readableTime(exit.time, left);
  const priceExcursion =
    priceMfe === null || priceMae === null ? null : { mfe: priceMfe, mae: priceMae, file: priceFile ?? '' };
  const choice = isExcursionSource(excursionChoice) ? excursionChoice : null;
  const route = platform === 'manual' ? null : routeOf(sourceFile);
  const isTold = isExcursionTold(
    { route, grossPnl, maxOpenProfit: importedMaxOpenProfit, maxOpenLoss: importedMaxOpenLoss },
    importedFields(originalJson)?.grossPnl,
  );
  const fromPrices = (choice ?? (isTold ? defaultSource : 'price')) === 'price' ? priceExcursion : null;
  return {
    id,
    platform,
    account,
    symbol,
    contract,
    isSim: isSim === 1,
    accountName,
    direction,
    entryTime: entered,
    exitTime: left,
    quantity,
    entryPrice,
    exitPrice,
    exits,
    grossPnl,
    commission: commissionOverride ?? importedCommission,
    importedCommission,
    maxOpenProfit: fromPrices?.mfe ?? importedMaxOpenProfit,
    maxOpenLoss: fromPrices?.mae ?? importedMaxOpenLoss,
    importedMaxOpenProfit,
    importedMaxOpenLoss,
    hasImportedExcursion: route !== null && isTold,
    priceExcursion,
    excursionChoice: choice,
    excursionSource: fromPrices ? 'price' : 'import',
    note,
    journalNote,
    bookmarked: bookmarked === 1,
    stopPrice: stopOverride ?? importedStop ?? copiedStop,
    importedStopPrice: importedStop ?? copiedStop,
    stopCopiedFrom: importedStop === null ? copiedStopAccount : null,
    stopOverride,
    targetPrice: targetOverride ?? importedTargetPrice,
    importedTargetPrice,
    targetOverride,
    riskOverride,
    commissionOverride,
    screenshotCount,
    edited: originalJson !== null,
    ...(reportedSymbol !== null && { reportedSymbol }),
    postExit:
      postTicks === null || !isPostExitEnd(postEnd)
        ? null
        : {
            bestPrice: postBest ?? exitPrice,
            ticks: postTicks,
            dollars: postDollars ?? 0,
            secondsToBest: postSeconds ?? 0,
            end: postEnd,
            until: Date.parse(postUntil ?? ''),
          },
    tags,
    values,
  };
}
