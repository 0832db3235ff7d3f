import { isCalendarDay } from '../time/days';
import { isAboveZero, isFiniteNumber, isListOf, isOneOf, isRecord, isText } from '../values/checks';
import { compareText } from '../values/compareText';
import { roundCents } from '../values/money';
import { exitsPnl, findContract, parseSymbol, roundPrice } from './contracts';
import type { Direction, StoredTrade, TradeExit } from './trade';

/** A trade as the trade form sends it. */
export type TradeDraft = {
  account: string;
  /** As typed: a root such as "MES" or a contract such as "MESU6". */
  symbol: string;
  direction: Direction;
  entryTime: string;
  entryPrice: number;
  exits: TradeExit[];
  /** Used only for a symbol that is not in the contract table. */
  grossPnl: number | null;
  maxOpenProfit: number | null;
  maxOpenLoss: number | null;
};

const MAX_SYMBOL_LENGTH = 40;
const MAX_EXITS = 100;
const MAX_ACCOUNT_LENGTH = 200;
const FIRST_DAY = '1970-01-01';
const LAST_DAY = '9999-12-31';

export function isTradeDraft(value: unknown): value is TradeDraft {
  return (
    isRecord(value) &&
    isText(value.account) &&
    isText(value.symbol, MAX_SYMBOL_LENGTH) &&
    isDirection(value.direction) &&
    isText(value.entryTime) &&
    isFiniteNumber(value.entryPrice) &&
    isListOf(value.exits, isTradeExit, MAX_EXITS) &&
    isNumberOrNull(value.grossPnl) &&
    isNumberOrNull(value.maxOpenProfit) &&
    isNumberOrNull(value.maxOpenLoss)
  );
}

function isDirection(value: unknown): value is Direction {
  return isOneOf(value, ['long', 'short']);
}

export function isTradeExit(value: unknown): value is TradeExit {
  return isRecord(value) && isFiniteNumber(value.quantity) && isFiniteNumber(value.price) && isText(value.time);
}

function isNumberOrNull(value: unknown): value is number | null {
  return value === null || isFiniteNumber(value);
}

/** The fields that a correction by hand replaces and a reset restores. */
export const CORE_FIELD_NAMES = [
  'account',
  'symbol',
  'contract',
  'direction',
  'entryTime',
  'exitTime',
  'quantity',
  'entryPrice',
  'exitPrice',
  'exits',
  'grossPnl',
  'maxOpenProfit',
  'maxOpenLoss',
] as const;
export type CoreFields = Pick<StoredTrade, (typeof CORE_FIELD_NAMES)[number]>;

/** Checks core fields read back from the journal. */
export function isCoreFields(value: unknown): value is CoreFields {
  return (
    isRecord(value) &&
    [value.account, value.symbol, value.contract, value.entryTime, value.exitTime].every((text) => isText(text)) &&
    isDirection(value.direction) &&
    [value.quantity, value.entryPrice, value.exitPrice].every(isFiniteNumber) &&
    [value.grossPnl, value.maxOpenProfit, value.maxOpenLoss].every(isFiniteNumber) &&
    Array.isArray(value.exits)
  );
}

const TIME = /^\d{4}-\d{2}-\d{2}T(\d{2}):(\d{2})(?::(\d{2})(?:\.\d+)?)?$/;

/** Whether the text is a local date and time, with or without seconds. */
export function validTime(text: string): boolean {
  const match = TIME.exec(text);
  if (!match || !isCalendarDay(text.slice(0, 10))) return false;
  const [hour = 0, minute = 0, second = 0] = match.slice(1).map((part) => Number(part ?? 0));
  return hour <= 23 && minute <= 59 && second <= 59;
}

/** What a typed symbol means; `known` tells whether its tick size and value are. */
export function symbolOf(typed: string): { symbol: string; contract: string; known: boolean } {
  const text = typed.trim().toUpperCase();
  const { root, contract } = parseSymbol(text);
  if (root !== undefined) return { symbol: root, contract, known: true };
  return { symbol: text, contract: text, known: findContract(text) !== undefined };
}

type DraftField =
  'account' | 'symbol' | 'entryTime' | 'entryPrice' | 'exits' | 'grossPnl' | 'maxOpenProfit' | 'maxOpenLoss';
export type DraftProblems = Partial<Record<DraftField, string>>;

/**
 * What keeps the draft from being saved, by field; empty when nothing does. A time after the latest day is taken for a
 * slip of the keys, like one before 1970: a year typed as "26" is the year 26.
 */
export function draftProblems(draft: TradeDraft, latestDay = LAST_DAY): DraftProblems {
  const problems: DraftProblems = {};
  if (draft.account.trim() === '') problems.account = 'Choose or type an account.';
  else if (draft.account.length > MAX_ACCOUNT_LENGTH) {
    problems.account = 'Keep the account name under 200 characters.';
  }
  if (draft.symbol.trim() === '') problems.symbol = 'Type the symbol, e.g. MES or MESU6.';
  else if (!symbolOf(draft.symbol).known && !isFiniteNumber(draft.grossPnl)) {
    problems.grossPnl = "This symbol's contract size isn't known, so type the P&L before commissions.";
  }
  if (!isTradeTime(draft.entryTime, latestDay)) problems.entryTime = 'Enter the date and time you entered.';
  if (!isAboveZero(draft.entryPrice)) problems.entryPrice = 'Enter the entry price.';
  const exits = exitsProblem(draft, latestDay);
  if (exits !== null) problems.exits = exits;
  if (draft.maxOpenProfit !== null && !(draft.maxOpenProfit >= 0)) {
    problems.maxOpenProfit = 'Enter zero or more, or leave empty.';
  }
  if (draft.maxOpenLoss !== null && !(draft.maxOpenLoss <= 0)) {
    problems.maxOpenLoss = 'Enter zero or a negative amount, or leave empty.';
  }
  return problems;
}

function exitsProblem({ exits, entryTime }: TradeDraft, latestDay: string): string | null {
  if (exits.length === 0) return 'Add at least one exit.';
  if (!exits.every((exit) => isAboveZero(exit.quantity))) return 'Each exit needs a quantity above zero.';
  if (!exits.every((exit) => isAboveZero(exit.price))) return 'Each exit needs a price.';
  if (!exits.every((exit) => isTradeTime(exit.time, latestDay))) return 'Each exit needs a date and time.';
  if (validTime(entryTime) && exits.some((exit) => exit.time < entryTime)) return "An exit can't be before the entry.";
  return null;
}

function isTradeTime(text: string, latestDay: string): boolean {
  return validTime(text) && text >= FIRST_DAY && text.slice(0, 10) <= latestDay;
}

/** The core fields of a draft that has no problems; a result that is known already isn't worked out. */
export function buildCoreFields(draft: TradeDraft, knownGross?: number): CoreFields {
  const { direction, entryTime, entryPrice } = draft;
  const { symbol, contract } = symbolOf(draft.symbol);
  const exits = draft.exits
    .map(({ quantity, price, time }) => ({ quantity, price, time }))
    .sort((a, b) => compareText(a.time, b.time));
  const quantity = exits.reduce((sum, exit) => sum + exit.quantity, 0);
  const value = exits.reduce((sum, exit) => sum + exit.price * exit.quantity, 0);
  const gross = knownGross ?? grossOf(draft, symbol);
  return {
    account: draft.account.trim(),
    symbol,
    contract,
    direction,
    entryTime,
    exitTime: exits.at(-1)?.time ?? entryTime,
    quantity,
    entryPrice,
    exitPrice: roundPrice(symbol, value / quantity),
    exits,
    grossPnl: gross,
    // A trade's best point is never below its result, nor its worst point above it.
    maxOpenProfit: roundCents(Math.max(draft.maxOpenProfit ?? 0, gross, 0)),
    maxOpenLoss: roundCents(Math.min(draft.maxOpenLoss ?? 0, gross, 0)),
  };
}

function grossOf({ direction, entryPrice, exits, grossPnl: typed }: TradeDraft, symbol: string): number {
  const spec = findContract(symbol);
  if (!spec) return roundCents(typed ?? 0);
  return exitsPnl(
    exits.map(({ price, quantity }) => ({ direction, entryPrice, exitPrice: price, quantity })),
    spec,
  );
}

/** The core fields of a stored trade, with the open profit and loss it came with rather than those of price files. */
export function coreFieldsOf(trade: StoredTrade): CoreFields {
  return {
    account: trade.account,
    symbol: trade.symbol,
    contract: trade.contract,
    direction: trade.direction,
    entryTime: trade.entryTime,
    exitTime: trade.exitTime,
    quantity: trade.quantity,
    entryPrice: trade.entryPrice,
    exitPrice: trade.exitPrice,
    exits: trade.exits,
    grossPnl: trade.grossPnl,
    maxOpenProfit: trade.importedMaxOpenProfit,
    maxOpenLoss: trade.importedMaxOpenLoss,
  };
}

/** The draft that the edit form starts from. */
export function draftOf(trade: StoredTrade): TradeDraft {
  const { quantity, exitPrice, exitTime, grossPnl } = trade;
  // Once typed by hand, a price may have made these the trade's own result: they follow it when it is corrected.
  const isTyped = trade.platform === 'manual' || trade.edited;
  const unlessOwn = (amount: number, result: number) => (isTyped && amount === result ? null : amount);
  return {
    account: trade.account,
    symbol: typedSymbol(trade),
    direction: trade.direction,
    entryTime: trade.entryTime,
    entryPrice: trade.entryPrice,
    exits: trade.exits.length > 0 ? trade.exits : [{ quantity, price: exitPrice, time: exitTime }],
    grossPnl,
    maxOpenProfit: unlessOwn(trade.importedMaxOpenProfit, Math.max(grossPnl, 0)),
    maxOpenLoss: unlessOwn(trade.importedMaxOpenLoss, Math.min(grossPnl, 0)),
  };
}

function typedSymbol({ symbol, contract }: StoredTrade): string {
  const { root, expiry } = parseSymbol(contract);
  // A micro reported under its full-size contract must not turn into the full size when it is edited.
  if (root !== undefined && root !== symbol) return `${symbol}${expiry}`;
  return contract || symbol;
}

/** The core fields of a stored trade once the draft has corrected it. */
export function correctedFields(trade: StoredTrade, draft: TradeDraft): CoreFields {
  if (changesResult(draftOf(trade), draft)) return buildCoreFields(draft);
  const { symbol, contract, grossPnl } = trade;
  // The platform's own result may differ from what the contract table gives, and is the one that counts.
  const known = symbolOf(draft.symbol).known ? grossPnl : undefined;
  return { ...buildCoreFields(draft, known), symbol, contract };
}

function changesResult(opened: TradeDraft, edited: TradeDraft): boolean {
  const [before, after] = [opened, edited].map(({ symbol, direction, entryPrice, exits }) =>
    JSON.stringify([
      symbolOf(symbol).contract,
      direction,
      entryPrice,
      exits.map(({ quantity, price }) => `${quantity} @ ${price}`).sort(),
    ]),
  );
  return before !== after;
}

/** Whether an edit changes the trade itself, measured from the draft that its form opened with. */
export function changesCoreFields(trade: StoredTrade, opened: TradeDraft, edited: TradeDraft): boolean {
  return JSON.stringify(correctedFields(trade, opened)) !== JSON.stringify(correctedFields(trade, edited));
}
