import { isTradeDay } from '../../../shared/trades/isTradeDay';
import type { ImportedTrade } from '../../../shared/trades/trade';
import type { TradedSymbols } from '../../store/trades/tradedSymbols';
import { nameFlatMicros } from './nameFlatMicros';
import { buildTrade, type ClosedPosition } from './tradeFromRows';
import { headerNames, readTradesListRows, type TradesListFile, type TradesListRow } from './tradesListRows';

export type ParsedTradesList = {
  trades: ImportedTrade[];
  openPositionsSkipped: number;
  /** Positions that no trade can be like; a warning says why of each. */
  damagedSkipped: number;
  warnings: string[];
  /** The end of the file seems to be missing; positions that lack theirs are left out. */
  isCutOff: boolean;
};

/** Reads the text of a Trades list saved by Sierra Chart; raises a `SierraImportError` when it can't be read. */
export function parseSierraTradesList(
  text: string,
  file: TradesListFile = { isFinished: true, accounts: [] },
  tradedSymbols: TradedSymbols = () => [],
): ParsedTradesList {
  const { rows, ...read } = readTradesListRows(text, file);
  const positions = rows.some((row) => row.beginsPosition) ? groupByPosition(rows) : rows.map((row): Position => [row]);
  const lacksEnd = positions.some((position) => position.at(-1) === rows.at(-1) && isUnended(position));
  const isCutOff = read.isCutOff || lacksEnd;

  const result: ParsedTradesList = {
    trades: [],
    openPositionsSkipped: 0,
    damagedSkipped: 0,
    warnings: [],
    isCutOff,
  };
  for (const position of positions) {
    if (isCutOff && isUnended(position)) continue;
    if (!isClosed(position)) {
      result.openPositionsSkipped += 1;
      continue;
    }
    const damage = damageIn(position);
    if (damage !== undefined) {
      result.damagedSkipped += 1;
      result.warnings.push(`${damage} The position was left out.`);
      continue;
    }
    const { trade, warning } = buildTrade(position);
    result.trades.push(trade);
    if (warning !== undefined) result.warnings.push(warning);
  }
  nameFlatMicros(result.trades, tradedSymbols);
  return result;
}

/** More exits follow: counted now, they would come again as a part of the whole position. */
function isUnended(position: Position): boolean {
  return position[0].beginsPosition && isClosed(position) && !position.at(-1)?.endsPosition;
}

function isClosed(position: Position): position is ClosedPosition {
  return position.every((row) => row.exitTime !== null);
}

/** What no trade can have, in the first row that has it. */
function damageIn(position: ClosedPosition): string | undefined {
  for (const { line, entryTime, exitTime, quantity } of position) {
    const day = [entryTime, exitTime].map((time) => time.slice(0, 10)).find((date) => !isTradeDay(date));
    if (day !== undefined) return `Line ${line}: nothing can be traded on ${day}.`;
    if (quantity <= 0) return `Line ${line}: the quantity ${quantity} isn't above zero.`;
  }
  return undefined;
}

const TELLING_COLUMNS = ['Symbol', 'Trade Type', 'Entry DateTime', 'Exit DateTime'];

/** Tells a Trades list from any other text file by its first line. */
export function looksLikeTradesList(text: string): boolean {
  const end = text.indexOf('\n');
  const names = headerNames(end === -1 ? text : text.slice(0, end));
  return TELLING_COLUMNS.every((name) => names.includes(name));
}

type Position = [TradesListRow, ...TradesListRow[]];

/**
 * Rows between a position's first fill and the moment it was flat again belong to one trade. Those of other accounts and
 * contracts may stand between them.
 */
function groupByPosition(rows: readonly TradesListRow[]): Position[] {
  const groups: Position[] = [];
  const open = new Map<string, Position>();
  for (const row of rows) {
    const key = JSON.stringify([row.account, row.symbol.contract]);
    const current = row.beginsPosition ? undefined : open.get(key);
    if (current) {
      current.push(row);
    } else {
      const begun: Position = [row];
      groups.push(begun);
      open.set(key, begun);
    }
    if (row.endsPosition) open.delete(key);
  }
  return groups;
}
