/*
 * Reads trades from the journal and turns each row, with its tags and values, into the StoredTrade
 * that the rest of the program works with. Every read goes through readTrades, which runs one
 * query each for tags, values and trades, joins them by trade id and hands each row to
 * toStoredTrade. That last step settles which of several sources a field shows and replaces what
 * can't be read. Nothing here writes to the journal.
 */
import { byEntry } from '../../../shared/trades/entryOrder';
import { isExcursionSource, isPostExitEnd } from '../../../shared/trades/excursions';
import type { Direction, ExcursionSource, StoredTrade, TradeTag, TradeValue } from '../../../shared/trades/trade';
import { isRecord } from '../../../shared/values/checks';
import { addToGroup } from '../../../shared/values/groupBy';
import { column, type RowOf, selectList } from '../columns';
import type { Journal } from '../database';
import { routeOf } from '../matching/storedFills';
import { readSetting } from '../settings';
import { importedFields } from './importedFields';
import { isExcursionTold } from './isExcursionTold';
import { readableTime } from './readableTime';
import { readExits } from './tradeExits';

/** Every trade that is not deleted, latest entry first. */
export function listTrades(journal: Journal): StoredTrade[] {
  // The swapped arguments turn the entry order round. The sort works in place, on an array that
  // getTrades has just built.
  return getTrades(journal, listTradeIds(journal)).sort((a, b) => byEntry(b, a));
}

/** The ids of every trade that is not deleted, the newest records first. */
export function listTradeIds(journal: Journal): number[] {
  return journal.prepare<[], number>('SELECT id FROM trades WHERE deleted_at IS NULL ORDER BY id DESC').pluck().all();
}

/** The live trades among the ids, in the order given. */
export function getTrades(journal: Journal, ids: readonly number[]): StoredTrade[] {
  // SQL returns the rows in no promised order, so the ids set it again through the map. An id
  // without a live trade drops out; one given twice yields the same object twice.
  const byId = new Map(readTrades(journal, ids).map((trade) => [trade.id, trade]));
  return ids.flatMap((id) => byId.get(id) ?? []);
}

/**
 * Undefined when the id is unknown or its trade is deleted.
 */
export function getTrade(journal: Journal, id: number): StoredTrade | undefined {
  return getTrades(journal, [id])[0];
}

/** Reads the live trades among the ids with what belongs to them, joined here. */
function readTrades(journal: Journal, ids: readonly number[]): StoredTrade[] {
  // The ids travel as one JSON text that json_each unpacks, so any number of them takes a single
  // bound parameter and the SQL stays the same. An empty list matches no rows.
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
    // A tag that is missing from the map is deleted, or its group is, and is left out. The test is
    // for null because a score of 0 is a score. As the plain objects are shared between trades,
    // changing one in place would change it for all of them.
    const plain = plainTags.get(tagId);
    if (plain) addToGroup(tags, tradeId, score === null ? plain : { tagId, score });
  }

  // Sorted without regard to case, atr comes before Zeta, which plain byte order would reverse.
  // Grouping keeps that order within each trade.
  const values = new Map<number, TradeValue[]>();
  const valueRows = journal
    .prepare<[string], [tradeId: number, name: string, value: number]>(
      `SELECT trade_id, name, value FROM trade_values
      WHERE trade_id IN (SELECT value FROM json_each(?)) ORDER BY name COLLATE NOCASE`,
    )
    .raw()
    .all(list);
  for (const [tradeId, name, value] of valueRows) addToGroup(values, tradeId, { name, value });

  // Read once, so that all trades of one call follow the same setting.
  const source = excursionDefault(journal);
  // The left join keeps trades whose account has no row in accounts. Deleted trades are filtered
  // here, so callers may pass any ids.
  return journal
    .prepare<[string], TradeRow>(
      `SELECT ${selectList(COLUMNS)}
      FROM trades LEFT JOIN accounts ON accounts.name = trades.account
      WHERE trades.deleted_at IS NULL AND trades.id IN (SELECT value FROM json_each(?))`,
    )
    .all(list)
    .map((row) => toStoredTrade(row, tags.get(row.id) ?? [], source, values.get(row.id) ?? []));
}

/**
 * Each key names a field of the row and each value is the SQL that fills it; TradeRow is derived
 * from this, so the two can't drift apart. What the accounts table says about simulation and
 * display name goes before what the trade holds, and a commission worked out from rates goes
 * before the imported one.
 */
const COLUMNS = {
  id: column<number>('trades.id'),
  platform: column<string>('platform'),
  account: column<string>('account'),
  symbol: column<string>('symbol'),
  contract: column<string>('contract'),
  isSim: column<number>('COALESCE(accounts.is_sim, trades.is_sim)'),
  accountName: column<string>('COALESCE(accounts.display_name, trades.account)'),
  direction: column<Direction>('direction'),
  entryTime: column<string>('entry_time'),
  exitTime: column<string>('exit_time'),
  quantity: column<number>('quantity'),
  entryPrice: column<number>('entry_price'),
  exitPrice: column<number>('exit_price'),
  exitsJson: column<string>('exits_json'),
  grossPnl: column<number>('gross_pnl'),
  importedCommission: column<number>('COALESCE(rate_commission, commission)'),
  importedMaxOpenProfit: column<number>('max_open_profit'),
  importedMaxOpenLoss: column<number>('max_open_loss'),
  priceMfe: column<number | null>('price_mfe'),
  priceMae: column<number | null>('price_mae'),
  priceFile: column<string | null>('price_file'),
  excursionChoice: column<string | null>('excursion_choice'),
  note: column<string>('note'),
  journalNote: column<string>('journal_note'),
  bookmarked: column<number>('bookmarked'),
  importedStop: column<number | null>('imported_stop'),
  copiedStop: column<number | null>('copied_stop'),
  copiedStopAccount: column<string | null>('copied_stop_account'),
  stopOverride: column<number | null>('stop_override'),
  importedTargetPrice: column<number | null>('imported_target'),
  targetOverride: column<number | null>('target_override'),
  riskOverride: column<number | null>('risk_override'),
  commissionOverride: column<number | null>('commission_override'),
  screenshotCount: column<number>(
    '(SELECT COUNT(*) FROM screenshots WHERE trade_id = trades.id AND deleted_at IS NULL)',
  ),
  originalJson: column<string | null>('original_json'),
  reportedSymbol: column<string | null>('reported_symbol'),
  postBest: column<number | null>('post_best'),
  postTicks: column<number | null>('post_ticks'),
  postDollars: column<number | null>('post_dollars'),
  postSeconds: column<number | null>('post_seconds'),
  postEnd: column<string | null>('post_end'),
  postUntil: column<string | null>('post_until'),
  importedAt: column<string>('imported_at'),
  sourceFile: column<string>('source_file'),
};

type TradeRow = RowOf<typeof COLUMNS>;

/**
 * Deleting a group hides its tags as well, though the tags themselves are not marked as deleted.
 */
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
  // A setting that is absent or has an unknown source counts as import.
  const stored = readSetting(journal, 'excursions');
  return isRecord(stored) && isExcursionSource(stored.source) ? stored.source : 'import';
}

function toStoredTrade(
  row: TradeRow,
  tags: TradeTag[],
  defaultSource: ExcursionSource,
  values: TradeValue[],
): StoredTrade {
  // One damaged record must not keep all the others from being shown.
  const arrival = row.importedAt.slice(0, 19);
  // Tries the entry, then the exit, then the arrival. An entry of 2024-02-30T09:30:00 with an exit
  // at 09:35 on 2024-06-03 thus shows the exit's time. The arrival is cut to 19 characters, which
  // drops the fraction and the Z and leaves the same form as the other times.
  const entered = readableTime(row.entryTime, row.exitTime, arrival);
  const left = readableTime(row.exitTime, row.entryTime, arrival);
  // One bad exit makes readExits refuse the whole list; a single exit for the full quantity then
  // takes its place.
  const exits = readExits(row.exitsJson) ?? [{ quantity: row.quantity, price: row.exitPrice, time: left }];
  // Changes the exits in place, which touches nothing else, as they were parsed or built for this
  // call.
  for (const exit of exits) exit.time = readableTime(exit.time, left);
  // MFE and MAE count only as a pair: with one of them null, the imported figures show for both.
  const priceExcursion =
    row.priceMfe === null || row.priceMae === null
      ? null
      : { mfe: row.priceMfe, mae: row.priceMae, file: row.priceFile ?? '' };
  // A stored choice that isn't a known source is treated as no choice.
  const choice = isExcursionSource(row.excursionChoice) ? row.excursionChoice : null;
  // A trade of the platform manual has no route, and so never reports an imported excursion below.
  const route = row.platform === 'manual' ? null : routeOf(row.sourceFile);
  const isTold = isExcursionTold(
    { route, grossPnl: row.grossPnl, maxOpenProfit: row.importedMaxOpenProfit, maxOpenLoss: row.importedMaxOpenLoss },
    importedFields(row.originalJson)?.grossPnl,
  );
  // The trade's own choice comes first, then the default, but only where isTold holds; otherwise
  // prices are preferred. With import as default, no choice and isTold false, a price MFE of 80
  // wins over an imported 50. Without a price excursion this is null and the 50 shows, with import
  // as its source.
  const fromPrices = (choice ?? (isTold ? defaultSource : 'price')) === 'price' ? priceExcursion : null;
  // The ?? chains keep a 0 that was entered: an override of 0 beats an imported commission of 4. A
  // stop comes from the override, then the import, then the copy. The imported figures are
  // returned beside the effective ones, so a stop of 4995 set over 4990 still shows both. What
  // followed the exit is null as a whole unless ticks and a known end are stored.
  return {
    id: row.id,
    platform: row.platform,
    account: row.account,
    symbol: row.symbol,
    contract: row.contract,
    isSim: row.isSim === 1,
    accountName: row.accountName,
    direction: row.direction,
    entryTime: entered,
    exitTime: left,
    quantity: row.quantity,
    entryPrice: row.entryPrice,
    exitPrice: row.exitPrice,
    exits,
    grossPnl: row.grossPnl,
    commission: row.commissionOverride ?? row.importedCommission,
    importedCommission: row.importedCommission,
    maxOpenProfit: fromPrices?.mfe ?? row.importedMaxOpenProfit,
    maxOpenLoss: fromPrices?.mae ?? row.importedMaxOpenLoss,
    importedMaxOpenProfit: row.importedMaxOpenProfit,
    importedMaxOpenLoss: row.importedMaxOpenLoss,
    hasImportedExcursion: route !== null && isTold,
    priceExcursion,
    excursionChoice: choice,
    excursionSource: fromPrices ? 'price' : 'import',
    note: row.note,
    journalNote: row.journalNote,
    bookmarked: row.bookmarked === 1,
    stopPrice: row.stopOverride ?? row.importedStop ?? row.copiedStop,
    importedStopPrice: row.importedStop ?? row.copiedStop,
    stopCopiedFrom: row.importedStop === null ? row.copiedStopAccount : null,
    stopOverride: row.stopOverride,
    targetPrice: row.targetOverride ?? row.importedTargetPrice,
    importedTargetPrice: row.importedTargetPrice,
    targetOverride: row.targetOverride,
    riskOverride: row.riskOverride,
    commissionOverride: row.commissionOverride,
    screenshotCount: row.screenshotCount,
    edited: row.originalJson !== null,
    ...(row.reportedSymbol !== null && { reportedSymbol: row.reportedSymbol }),
    postExit:
      row.postTicks === null || !isPostExitEnd(row.postEnd)
        ? null
        : {
            bestPrice: row.postBest ?? row.exitPrice,
            ticks: row.postTicks,
            dollars: row.postDollars ?? 0,
            secondsToBest: row.postSeconds ?? 0,
            end: row.postEnd,
            until: Date.parse(row.postUntil ?? ''),
          },
    tags,
    values,
  };
}
