/*
 * Turns the JSON export of another journal into trades that the import can save, with their notes,
 * strategies and screenshot names. The format is checked first and a wrong one refuses the whole
 * file; after that, an entry that is no finished trade is only counted as skipped. A kept entry
 * passes from its basic position through its closing fills to a full trade, whose size, number
 * limits and micro symbol are settled in that order. Once all entries are read, the trades are
 * looked at together for micros that their own P&L couldn't tell. Nothing is written to the
 * journal here.
 */
import { readFileSync } from 'node:fs';
import { detectMicro, parseSymbol, priceDecimals } from '../../../shared/trades/contracts';
import { validTime } from '../../../shared/trades/draft';
import { JSON_EXPORT_FORMAT } from '../../../shared/trades/exports';
import { isTradeDay } from '../../../shared/trades/isTradeDay';
import { stopPriceProblem } from '../../../shared/trades/risk';
import type { Direction, ImportedTrade, TradeExit } from '../../../shared/trades/trade';
import { isFiniteNumber, isRecord, type KeyedRecord, textOf } from '../../../shared/values/checks';
import { roundCents } from '../../../shared/values/money';
import { parseJson } from '../../../shared/values/parseJson';
import type { Journal } from '../../store/database';
import { type TradedSymbols, tradedSymbols } from '../../store/trades/tradedSymbols';
import { LARGEST_AMOUNT } from '../largestAmount';
import { nameFlatMicros } from '../tradesLists/nameFlatMicros';
import { mean } from '../tradesLists/tradeFromRows';

const OTHER_JOURNAL_FORMAT = 'qvd-journal-export';

/** Why the other journal's export can't be used; the message is for the trader. */
export class JournalJsonError extends Error {}

type JournalJsonEntry = {
  trade: ImportedTrade;
  /** The file names of its screenshots. */
  screenshots: string[];
  notes: string;
  bookmarked: boolean;
  strategies: string[];
};

export type JournalJsonFile = {
  /**
   * In the file's order, without the skipped ones. The import pairs its statuses and trade ids
   * with these by index, so the list must not be sorted or filtered between planning and saving.
   */
  trades: JournalJsonEntry[];
  /** Entries that are no finished trades. */
  skipped: number;
  /** Entries with a strategy that the other journal names only by an id of its own. */
  strategyCodes: number;
  /** Entries that were closed only in part. */
  partial: number;
};

export function readJournalFile(journal: Journal, path: string): JournalJsonFile {
  // Node keeps a byte order mark when it decodes UTF-8, and JSON doesn't allow one at the start.
  return parseJournalJson(readFileSync(path, 'utf8').replace(/^\uFEFF/, ''), tradedSymbols(journal));
}

/**
 * Without a journal to ask, `traded` answers that no symbols are known.
 */
export function parseJournalJson(text: string, traded: TradedSymbols = () => []): JournalJsonFile {
  const file: JournalJsonFile = { trades: [], skipped: 0, strategyCodes: 0, partial: 0 };
  for (const entry of entriesOf(text)) {
    const finished = finishedTrade(entry);
    if (finished === undefined) {
      file.skipped += 1;
      continue;
    }
    const { trade, isPartial } = finished;
    const names = strategyNames(entry);
    if (isPartial) file.partial += 1;
    // Counts the entry once, however many codes it has. The codes themselves are left out of its
    // strategies below.
    if (names.some(isCode)) file.strategyCodes += 1;
    file.trades.push({
      trade,
      screenshots: listOf(entry.screenshots).filter((name) => typeof name === 'string'),
      notes: textOf(entry.notes),
      bookmarked: entry.is_bookmarked === 1 || entry.is_bookmarked === true,
      strategies: [...new Set(names.filter((name) => !isCode(name)))],
    });
  }
  // Needs the complete list, so it follows the loop. Its result isn't used: a new symbol reaches
  // the file only through the trade objects, which this array shares with `file.trades`. Copies
  // would lose it.
  nameFlatMicros(
    file.trades.map(({ trade }) => trade),
    traded,
  );
  return file;
}

function entriesOf(text: string): KeyedRecord[] {
  const document = parseJson(text);
  if (document === undefined) throw new JournalJsonError("This file isn't valid JSON.");
  const { format, trades } = recordFrom(document);
  // Comes before the general format check, which would otherwise refuse this format too, with a
  // less helpful message.
  if (format === JSON_EXPORT_FORMAT) {
    throw new JournalJsonError(
      "This is Kestrune's own export, which can't be imported again. A backup moves a journal: see Settings → Backup.",
    );
  }
  if (format !== OTHER_JOURNAL_FORMAT || !Array.isArray(trades)) {
    throw new JournalJsonError(
      "This isn't a journal export Kestrune knows. Choose the JSON file the other journal saved (trades_export.json).",
    );
  }
  return trades.map(recordFrom);
}

/**
 * One entry that is no record stops the whole import, unlike an unfinished trade, which is
 * skipped.
 */
function recordFrom(value: unknown): KeyedRecord {
  if (!isRecord(value)) throw new Error('The journal export holds something other than records');
  return value;
}

function finishedTrade(entry: KeyedRecord): { trade: ImportedTrade; isPartial: boolean } | undefined {
  const position = positionOf(entry);
  if (position === undefined) return undefined;
  const exits = exitsOf(entry, position.direction);
  const closed = exits.reduce((sum, exit) => sum + exit.quantity, 0);
  // With a size of 3 and exits of 1 and 1, `closed` is 2 and the trade is stored with 2 contracts.
  // No readable closing fills at all doesn't mean partial: the entry says it is closed, so its
  // full size stays.
  const isPartial = exits.length > 0 && closed < position.quantity;
  const trade = tradeOf(entry, { ...position, quantity: isPartial ? closed : position.quantity }, exits);
  if (!hasRealNumbers(trade)) return undefined;
  // What closes a short opens a long.
  const entries = exitsOf(entry, position.direction === 'long' ? 'short' : 'long');
  return { trade: namedAsMicro(trade, entries), isPartial };
}

/**
 * A number such as 1e308 is finite and passes the earlier checks, but is far too large to
 * calculate with. The exits are listed separately because `Object.values` of the trade yields them
 * as one array. Texts and nulls pass; NaN and infinity fail the comparison.
 */
function hasRealNumbers(trade: ImportedTrade): boolean {
  const values = [trade, ...trade.exits].flatMap((part): unknown[] => Object.values(part));
  return values.every((value) => typeof value !== 'number' || Math.abs(value) <= LARGEST_AMOUNT);
}

/**
 * Spread unchanged into the finished trade, so these names must stay those of `ImportedTrade`.
 */
type Position = Pick<
  ImportedTrade,
  'account' | 'direction' | 'entryTime' | 'exitTime' | 'entryPrice' | 'exitPrice' | 'quantity'
>;

/** What every finished trade has; undefined when the entry lacks any of it. */
function positionOf(entry: KeyedRecord): Position | undefined {
  if (isSet(entry.is_missed) || !isSet(entry.is_closed)) return undefined;
  const direction = DIRECTIONS.get(entry.direction);
  const { account, entry_price: entryPrice, exit_price: exitPrice, qty: quantity } = entry;
  const { open_datetime: entryTime, close_datetime: exitTime } = entry;
  if (direction === undefined || typeof account !== 'string' || !isTime(entryTime) || !isTime(exitTime)) {
    return undefined;
  }
  if (!isFiniteNumber(entryPrice) || !isFiniteNumber(exitPrice) || !isSize(quantity)) {
    return undefined;
  }
  return { account, direction, entryTime, exitTime, entryPrice, exitPrice, quantity };
}

/**
 * Keyed by `unknown`, so a raw value can be looked up without checking its type first; other
 * spellings find nothing.
 */
const DIRECTIONS = new Map<unknown, Direction>([
  ['LONG', 'long'],
  ['SHORT', 'short'],
]);

/**
 * The fills on the side that closes a position of this direction: sells for a long, buys for a
 * short. An unusable fill is dropped by itself and doesn't reject the trade.
 */
function exitsOf(entry: KeyedRecord, direction: Direction): TradeExit[] {
  const closingSide = direction === 'long' ? 'SELL' : 'BUY';
  return listOf(entry.fills_json).flatMap((fill) => {
    if (!isRecord(fill) || fill.side !== closingSide) return [];
    const { qty: quantity, price, datetime: time } = fill;
    return isFiniteNumber(price) && isSize(quantity) && isTime(time) ? [{ quantity, price, time }] : [];
  });
}

function tradeOf(entry: KeyedRecord, position: Position, exits: TradeExit[]): ImportedTrade {
  const { account, direction, quantity, entryPrice, exitPrice, exitTime } = position;
  const parsed = parseSymbol(textOf(entry.symbol_raw) || textOf(entry.symbol));
  const stop = entry.stop_price;
  const target = entry.target_price;
  return {
    ...position,
    platform: 'sierra-chart',
    symbol: parsed.root ?? (textOf(entry.symbol) || parsed.contract),
    contract: parsed.contract,
    isSim: parsed.isSim || /^sim/i.test(account),
    exits: exits.length > 0 ? exits : [{ quantity, price: exitPrice, time: exitTime }],
    grossPnl: roundCents(amountOf(entry.pnl)),
    commission: Math.abs(amountOf(entry.commission)),
    maxOpenProfit: Math.max(0, amountOf(entry.mfe)),
    maxOpenLoss: 0 - Math.abs(amountOf(entry.mae)),
    // A stop that was trailed past the entry says nothing about the risk.
    stopPrice: isFiniteNumber(stop) && stopPriceProblem(direction, entryPrice, stop) === null ? stop : null,
    targetPrice: isFiniteNumber(target) ? target : null,
    note: '',
  };
}

/** The other journal names a micro as the platform does, and rounds average prices, but not those of the fills it lists. */
function namedAsMicro(trade: ImportedTrade, entries: TradeExit[]): ImportedTrade {
  // `exits` has at least one item, as `tradeOf` fills in a missing one; `entries` may be empty,
  // and then the reported average price serves.
  const { symbol, grossPnl, exits } = trade;
  const entryPrice = entries.length > 0 ? mean(entries, ({ price }) => price) : trade.entryPrice;
  const exitPrice = mean(exits, ({ price }) => price);
  // The exact prices of the fills come first, without an allowance. Only if they tell nothing are
  // the reported prices tried, with one unit of the last decimal as leeway: 0.01 for a market with
  // two decimals. That can be as much as a small trade's whole gain, so it must not go first.
  const micro =
    detectMicro(symbol, { ...trade, entryPrice, exitPrice }, grossPnl) ??
    detectMicro(symbol, trade, grossPnl, 10 ** -priceDecimals(symbol));
  return micro === null ? trade : { ...trade, symbol: micro, reportedSymbol: symbol };
}

/**
 * Joins the single strategy with the list. Repeated names stay in; the caller removes them after
 * setting the codes aside.
 */
function strategyNames(entry: KeyedRecord): string[] {
  return [entry.strategy, ...listOf(entry.strategies)].map((name) => textOf(name).trim()).filter((name) => name !== '');
}

/**
 * The whole name must fit: "strat_12" is a code, "strat_12b" is a name the trader can read.
 */
function isCode(strategy: string): boolean {
  return /^strat_\d+$/.test(strategy);
}

/** The other journal writes a yes as true, as a number or as a text. */
function isSet(value: unknown): boolean {
  return value === true || (typeof value === 'number' && value !== 0) || (typeof value === 'string' && value !== '');
}

/** Lists come as they are, or as a text that holds one. */
function listOf(value: unknown): unknown[] {
  // A text that doesn't hold a list gives an empty one, so damaged fills or strategies don't cost
  // the trade.
  const list = typeof value === 'string' ? parseJson(value) : value;
  return Array.isArray(list) ? list : [];
}

function isTime(value: unknown): value is string {
  if (typeof value !== 'string' || value.length < 'YYYY-MM-DDTHH:MM:SS'.length) return false;
  // Checks only the first 19 characters, down to the second. Anything after them is accepted, and
  // the caller keeps the text at full length.
  return validTime(value.slice(0, 19)) && isTradeDay(value.slice(0, 10));
}

/** Whole contracts were traded, at least one. */
function isSize(value: unknown): value is number {
  return isFiniteNumber(value) && value >= 1;
}

/**
 * A missing or unreadable amount doesn't make a trade unfinished, in contrast to its prices and
 * size.
 */
function amountOf(value: unknown): number {
  return isFiniteNumber(value) ? value : 0;
}
