import { type ParsedSymbol, parseSymbol } from '../../../shared/trades/contracts';
import type { Direction } from '../../../shared/trades/trade';
import { ungrouped } from '../../../shared/values/typedNumber';
import { SierraImportError } from './sierraImportError';

export type TradesListRow = {
  /** The row's line number in the file, from 1 for the header. */
  line: number;
  symbol: ParsedSymbol;
  direction: Direction;
  entryTime: string;
  exitTime: string | null;
  beginsPosition: boolean;
  endsPosition: boolean;
  entryPrice: number;
  exitPrice: number | null;
  quantity: number;
  profitLoss: number;
  flatToFlatMaxOpenProfit: number;
  flatToFlatMaxOpenLoss: number;
  commission: number;
  note: string;
  account: string;
};

const COLUMNS = {
  symbol: 'Symbol',
  tradeType: 'Trade Type',
  entryTime: 'Entry DateTime',
  exitTime: 'Exit DateTime',
  entryPrice: 'Entry Price',
  exitPrice: 'Exit Price',
  quantity: 'Trade Quantity',
  profitLoss: 'Profit/Loss (C)',
  flatToFlatMaxOpenProfit: 'FlatToFlat Max Open Profit (C)',
  flatToFlatMaxOpenLoss: 'FlatToFlat Max Open Loss (C)',
  commission: 'Commission (C)',
  note: 'Note',
  account: 'Account',
} as const;
type Column = keyof typeof COLUMNS;

/** What is known of a file beside its text. */
export type TradesListFile = {
  /** It hasn't changed for long: a last row with all its cells is whole without a line end, too. */
  isFinished: boolean;
  /** The account names that the journal has. */
  accounts: readonly string[];
};

/**
 * The rows of a Trades list in file order; one row that can't be read refuses the whole file. A last line that seems
 * cut off is left out.
 */
export function readTradesListRows(
  text: string,
  { isFinished, accounts }: TradesListFile,
): { rows: TradesListRow[]; isCutOff: boolean } {
  const [header = '', ...lines] = text.replace(/^\uFEFF/, '').split(/\r?\n/);
  const hasLineEnd = lines.at(-1)?.trim() === '';
  while (lines.at(-1)?.trim() === '') lines.pop();
  const isShort = (lines.at(-1)?.split('\t').length ?? Number.POSITIVE_INFINITY) < header.trimEnd().split('\t').length;
  const isCutOff = isFinished ? isShort && !hasLineEnd : isShort || !hasLineEnd;
  if (isCutOff) lines.pop();

  const columns = mapColumns(header);
  const readSymbol = symbolReader();
  const rows: TradesListRow[] = [];
  lines.forEach((line, index) => {
    const cells = line.split('\t');
    const cell = (column: Column) => cells[columns.get(column) ?? -1]?.trim() ?? '';
    if (cell('symbol') !== '') rows.push(parseRow(cell, index + 2, readSymbol));
  });
  if (isCutOff || hasLineEnd || !endsInAccountName(rows, accounts)) return { rows, isCutOff };
  return { rows: rows.slice(0, -1), isCutOff: true };
}

/** Whether the last row's account is only the beginning of its name: "Prop" where all others are "Prop-4471". */
function endsInAccountName(rows: readonly TradesListRow[], accounts: readonly string[]): boolean {
  const last = rows.at(-1);
  const known = new Set([...accounts, ...rows.slice(0, -1).map(({ account }) => account)]);
  if (last === undefined || known.has(last.account)) return false;
  return [...known].some((account) => account.startsWith(last.account));
}

/** The header's column names, trimmed. */
export function headerNames(header: string): string[] {
  return header.split('\t').map((name) => name.trim());
}

/** Where each column stands, by its header name; a name that stands twice counts at its first place. */
function mapColumns(header: string): ReadonlyMap<string, number> {
  const names = headerNames(header);
  const entries = Object.entries(COLUMNS);
  const missing = Object.values(COLUMNS).filter((name) => !names.includes(name));
  if (missing.length > 0) {
    // Results in ticks or points stand in columns such as "Profit/Loss (T)".
    const isInOtherUnit =
      missing.includes(COLUMNS.profitLoss) && names.some((name) => name.startsWith('Profit/Loss ('));
    const remedy = isInOtherUnit
      ? " In Sierra Chart, set the Trade Activity Log's Profit/Loss Format to Currency Value and export again."
      : '';
    throw new SierraImportError(
      `This file doesn't look like a Sierra Chart Trades list export. Missing columns: ${missing.join(', ')}.${remedy}`,
    );
  }
  return new Map(entries.map(([column, name]) => [column, names.indexOf(name)]));
}

/** A price as bonds are quoted: 112'16.5 is 112 and 16.5 thirty-seconds. */
const FRACTION = /^\d+'\d/;

/** Reads the cells in a fixed order, so that a row with several faults always reports the same one. */
function parseRow(
  cell: (column: Column) => string,
  line: number,
  readSymbol: (text: string) => ParsedSymbol,
): TradesListRow {
  const number = (column: Column) => {
    const text = cell(column);
    const value = readNumber(text);
    if (value !== null) return value;
    const label = COLUMNS[column].replace(' (C)', '');
    const remedy = FRACTION.test(text)
      ? " In Sierra Chart, set the symbol's Price Display Format to decimals and export again."
      : '';
    throw new SierraImportError(`Line ${line}: ${label} "${shortened(text)}" isn't a number.${remedy}`);
  };

  const entry = readTime(cell('entryTime'), line);
  const exit = cell('exitTime') === '' ? null : readTime(cell('exitTime'), line);
  const direction = readDirection(cell('tradeType'), line);
  return {
    line,
    symbol: readSymbol(cell('symbol')),
    direction,
    entryTime: entry.time,
    exitTime: exit?.time ?? null,
    beginsPosition: entry.marker === 'BP',
    endsPosition: exit?.marker === 'EP',
    entryPrice: number('entryPrice'),
    exitPrice: cell('exitPrice') === '' ? null : number('exitPrice'),
    quantity: number('quantity'),
    profitLoss: number('profitLoss'),
    flatToFlatMaxOpenProfit: number('flatToFlatMaxOpenProfit'),
    flatToFlatMaxOpenLoss: number('flatToFlatMaxOpenLoss'),
    commission: number('commission'),
    note: cell('note'),
    account: cell('account'),
  };
}

/** A long list names the same few symbols over and over: each is taken apart once. */
function symbolReader(): (text: string) => ParsedSymbol {
  const known = new Map<string, ParsedSymbol>();
  return (text) => {
    const symbol = known.get(text) ?? parseSymbol(text);
    known.set(text, symbol);
    return symbol;
  };
}

const TIME =
  /^(\d{4}-(?:0[1-9]|1[0-2])-(?:0[1-9]|[12]\d|3[01]))\s+((?:[01]\d|2[0-3]):[0-5]\d:[0-5]\d(?:\.\d+)?)(?:\s+(BP|EP))?$/;

function readTime(text: string, line: number): { time: string; marker: string | undefined } {
  const [, date, clock, marker] = TIME.exec(text) ?? [];
  if (date === undefined || clock === undefined) {
    throw new SierraImportError(
      `Line ${line}: date "${shortened(text)}" isn't in the expected format (YYYY-MM-DD HH:MM:SS). In Sierra Chart, set Global Settings → General Settings → Date Format to YYYY-MM-DD and export again.`,
    );
  }
  // Not a template: the engine keeps its text in pieces, which costs a long list more memory and time.
  return { time: [date, clock].join('T'), marker };
}

function readDirection(text: string, line: number): Direction {
  if (text === 'Long') return 'long';
  if (text === 'Short') return 'short';
  throw new SierraImportError(`Line ${line}: unknown trade type "${shortened(text)}".`);
}

const LONGEST_QUOTE = 60;

/** What a message quotes of a cell: a damaged file can hold one as long as a book. */
function shortened(cell: string): string {
  return cell.length > LONGEST_QUOTE ? `${cell.slice(0, LONGEST_QUOTE)}…` : cell;
}

// Some amounts end in " F". `parseFloat` alone would also take "12abc" and "Infinity".
const NUMBER = /^[+-]?(\d+(\.\d*)?|\.\d+)([eE][+-]?\d+)?(\s+F)?$/;

function readNumber(text: string): number | null {
  if (text === '') return 0;
  const plain = ungrouped(text);
  const value = NUMBER.test(plain) ? Number.parseFloat(plain) : Number.NaN;
  return Number.isFinite(value) ? value : null;
}
