/*
 * Reads live trades from the journal and turns their rows into StoredTrade objects. listTrades and
 * getTrades each fetch trades, tags and values in three queries and hand the rows to assemble,
 * which groups tags and values by trade id, so no query is needed per trade. toStoredTrade then
 * decides which of several columns for the same figure counts, and keeps the imported figure
 * beside the one in force.
 */
import { isRecord } from '../../shared/checks';
import { isExcursionSource, isPostExitEnd, type PostExit, type PriceExcursion } from '../../shared/excursions';
import type { Direction, ExcursionSource, StoredTrade, TradeExit, TradeTag, TradeValue } from '../../shared/trade';
import type { Journal } from './database';
import { readSetting } from './settings';

/** Every trade that is not deleted, latest entry first. */
export function listTrades(journal: Journal): StoredTrade[] {
  // Values of deleted trades are read as well, and so are their tags, but assemble looks lists up
  // only by the ids of the trade rows, so these fall away.
  return assemble(
    journal,
    journal.prepare<[], TradeRow>(`${SELECT_LIVE} ORDER BY trades.entry_time DESC, trades.id DESC`).all(),
    journal.prepare<[], TagRow>(SELECT_TAGS).all(),
    journal.prepare<[], ValueRow>(`${SELECT_VALUES} ${BY_NAME}`).all(),
  );
}

/** The live trades among the ids, in the order given. */
export function getTrades(journal: Journal, ids: readonly number[]): StoredTrade[] {
  // The ids travel as one JSON array in a single parameter, so the SQL stays the same for any
  // number of them.
  const list = JSON.stringify(ids);
  const trades = assemble(
    journal,
    journal.prepare<[string], TradeRow>(`${SELECT_LIVE} AND trades.id IN (SELECT value FROM json_each(?))`).all(list),
    journal.prepare<[string], TagRow>(`${SELECT_TAGS} AND trade_id IN (SELECT value FROM json_each(?))`).all(list),
    journal
      .prepare<[string], ValueRow>(`${SELECT_VALUES} WHERE trade_id IN (SELECT value FROM json_each(?)) ${BY_NAME}`)
      .all(list),
  );
  const byId = new Map(trades.map((trade) => [trade.id, trade]));
  // SQL promises no order here, so the order is rebuilt from the ids. An id without a live trade
  // adds nothing, and a repeated one gives the same object again: with 3 deleted, [7, 3, 7] yields
  // trade 7 twice.
  return ids.flatMap((id) => byId.get(id) ?? []);
}

export function getTrade(journal: Journal, id: number): StoredTrade | undefined {
  return getTrades(journal, [id])[0];
}

/**
 * The left join keeps trades whose account has no row in accounts; their display_name and
 * account_is_sim are null, and toStoredTrade falls back to the trade's own columns. The text ends
 * inside its WHERE clause, so callers add conditions with AND.
 */
const SELECT_LIVE = `SELECT trades.*, accounts.display_name, accounts.is_sim AS account_is_sim,
    (SELECT COUNT(*) FROM screenshots WHERE trade_id = trades.id AND deleted_at IS NULL) AS screenshot_count
  FROM trades LEFT JOIN accounts ON accounts.name = trades.account
  WHERE trades.deleted_at IS NULL`;

/**
 * Marks stay in trade_tags while their item or list is deleted. These joins hide them, so a
 * restored item shows up on its trades again.
 */
const SELECT_TAGS = `SELECT trade_id, tag_id, score
  FROM trade_tags JOIN tags ON tags.id = tag_id JOIN tag_groups ON tag_groups.id = group_id
  WHERE tags.deleted_at IS NULL AND tag_groups.deleted_at IS NULL`;

/**
 * Has no WHERE of its own, unlike the two above, so a caller brings the whole clause and puts
 * BY_NAME after it.
 */
const SELECT_VALUES = 'SELECT trade_id, name, value FROM trade_values';
const BY_NAME = 'ORDER BY name COLLATE NOCASE';

type TagRow = { trade_id: number; tag_id: number; score: number | null };
type ValueRow = { trade_id: number; name: string; value: number };

type TradeRow = {
  id: number;
  platform: string;
  account: string;
  symbol: string;
  contract: string;
  is_sim: number;
  direction: Direction;
  entry_time: string;
  exit_time: string;
  quantity: number;
  entry_price: number;
  exit_price: number;
  exits_json: string;
  gross_pnl: number;
  commission: number;
  max_open_profit: number;
  max_open_loss: number;
  note: string;
  journal_note: string;
  bookmarked: number;
  stop_override: number | null;
  risk_override: number | null;
  commission_override: number | null;
  imported_stop: number | null;
  copied_stop: number | null;
  copied_stop_account: string | null;
  rate_commission: number | null;
  /**
   * Only whether this is null is read here: any text marks the trade as edited.
   */
  original_json: string | null;
  reported_symbol: string | null;
  price_mfe: number | null;
  price_mae: number | null;
  price_file: string | null;
  excursion_choice: string | null;
  imported_target: number | null;
  target_override: number | null;
  post_best: number | null;
  post_ticks: number | null;
  post_dollars: number | null;
  post_seconds: number | null;
  post_end: string | null;
  post_until: string | null;
  display_name: string | null;
  account_is_sim: number | null;
  screenshot_count: number;
};

function assemble(
  journal: Journal,
  trades: readonly TradeRow[],
  tagRows: readonly TagRow[],
  valueRows: readonly ValueRow[],
): StoredTrade[] {
  const tags = new Map<number, TradeTag[]>();
  for (const { trade_id, tag_id, score } of tagRows) addTo(tags, trade_id, { tagId: tag_id, score });
  const values = new Map<number, TradeValue[]>();
  for (const { trade_id, name, value } of valueRows) addTo(values, trade_id, { name, value });
  const source = excursionDefault(journal);
  return trades.map((row) => toStoredTrade(row, tags.get(row.id) ?? [], source, values.get(row.id) ?? []));
}

/**
 * Appends in row order, so the values of a trade keep the name order of their query.
 */
function addTo<T>(lists: Map<number, T[]>, tradeId: number, entry: T): void {
  const list = lists.get(tradeId);
  if (list) list.push(entry);
  else lists.set(tradeId, [entry]);
}

/** The MFE and MAE that trades without a choice of their own show. */
function excursionDefault(journal: Journal): ExcursionSource {
  // A setting that is absent or has an unknown source counts as 'import'.
  const stored = readSetting(journal, 'excursions');
  return isRecord(stored) && isExcursionSource(stored.source) ? stored.source : 'import';
}

function toStoredTrade(
  row: TradeRow,
  tags: TradeTag[],
  defaultSource: ExcursionSource,
  values: TradeValue[],
): StoredTrade {
  const exits: TradeExit[] = JSON.parse(row.exits_json);
  const priceExcursion = priceExcursionOf(row);
  const excursionChoice = isExcursionSource(row.excursion_choice) ? row.excursion_choice : null;
  // Prices count only if they are chosen and were measured. With no choice on the trade, a default
  // of 'price' and a null price_mae, this is null, so the imported figures are shown and
  // excursionSource says 'import'.
  const fromPrices = (excursionChoice ?? defaultSource) === 'price' ? priceExcursion : null;
  // The fallbacks test for null, not for zero: a commission_override of 0 beats a rate_commission
  // of 4, while importedCommission still says 4. For the stop, the trader's own value comes first,
  // then the imported one, then the copied one. stopCopiedFrom ignores the override, as it
  // describes importedStopPrice. reportedSymbol is left out altogether when null, because
  // spreading false adds no key.
  return {
    id: row.id,
    platform: row.platform,
    account: row.account,
    symbol: row.symbol,
    contract: row.contract,
    isSim: (row.account_is_sim ?? row.is_sim) === 1,
    accountName: row.display_name ?? row.account,
    direction: row.direction,
    entryTime: row.entry_time,
    exitTime: row.exit_time,
    quantity: row.quantity,
    entryPrice: row.entry_price,
    exitPrice: row.exit_price,
    exits,
    grossPnl: row.gross_pnl,
    commission: row.commission_override ?? row.rate_commission ?? row.commission,
    importedCommission: row.rate_commission ?? row.commission,
    maxOpenProfit: fromPrices?.mfe ?? row.max_open_profit,
    maxOpenLoss: fromPrices?.mae ?? row.max_open_loss,
    importedMaxOpenProfit: row.max_open_profit,
    importedMaxOpenLoss: row.max_open_loss,
    priceExcursion,
    excursionChoice,
    excursionSource: fromPrices ? 'price' : 'import',
    note: row.note,
    journalNote: row.journal_note,
    bookmarked: row.bookmarked === 1,
    stopPrice: row.stop_override ?? row.imported_stop ?? row.copied_stop,
    importedStopPrice: row.imported_stop ?? row.copied_stop,
    stopCopiedFrom: row.imported_stop === null ? row.copied_stop_account : null,
    stopOverride: row.stop_override,
    targetPrice: row.target_override ?? row.imported_target,
    importedTargetPrice: row.imported_target,
    targetOverride: row.target_override,
    riskOverride: row.risk_override,
    commissionOverride: row.commission_override,
    screenshotCount: row.screenshot_count,
    edited: row.original_json !== null,
    ...(row.reported_symbol !== null && { reportedSymbol: row.reported_symbol }),
    postExit: postExitOf(row),
    tags,
    values,
  };
}

/**
 * Both figures are needed, as half a measurement would mix price data with imported data. Zero is
 * a valid figure, hence the comparison with null.
 */
function priceExcursionOf({ price_mfe, price_mae, price_file }: TradeRow): PriceExcursion | null {
  return price_mfe === null || price_mae === null ? null : { mfe: price_mfe, mae: price_mae, file: price_file ?? '' };
}

function postExitOf(row: TradeRow): PostExit | null {
  // Without ticks or a known end there is no result to show. Past this check, a missing best price
  // falls back to the exit price, and missing dollars or seconds to 0.
  if (row.post_ticks === null || !isPostExitEnd(row.post_end)) return null;
  return {
    bestPrice: row.post_best ?? row.exit_price,
    ticks: row.post_ticks,
    dollars: row.post_dollars ?? 0,
    secondsToBest: row.post_seconds ?? 0,
    end: row.post_end,
    until: Date.parse(row.post_until ?? ''),
  };
}
