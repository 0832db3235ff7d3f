import { parseSymbol } from '../../shared/contracts';
import type { ImportedTrade } from '../../shared/trade';
import { buildTrade, type ClosedRow } from './tradeFromRows';
import { headerNames, readTradesListRows, type TradesListRow } from './tradesListRows';

export type ParsedTradesList = { trades: ImportedTrade[]; openPositionsSkipped: number; warnings: string[] };

/** Reads the text of a Trades list saved by Sierra Chart; raises a `SierraImportError` when it can't be read. */
export function parseSierraTradesList(text: string): ParsedTradesList {
  const rows = readTradesListRows(text);
  const positions = rows.some((row) => row.beginsPosition) ? groupByPosition(rows) : rows.map((row) => [row]);

  const result: ParsedTradesList = { trades: [], openPositionsSkipped: 0, warnings: [] };
  for (const position of positions) {
    const [first, ...others] = position.filter((row): row is ClosedRow => row.exitTime !== null);
    if (first === undefined || others.length + 1 < position.length) {
      result.openPositionsSkipped += 1;
      continue;
    }
    const { trade, warning } = buildTrade([first, ...others]);
    result.trades.push(trade);
    if (warning !== undefined) result.warnings.push(warning);
  }
  return result;
}

const TELLING_COLUMNS = ['Symbol', 'Trade Type', 'Entry DateTime', 'Exit DateTime'];

/** Tells a Trades list from any other text file by its first line. */
export function looksLikeTradesList(text: string): boolean {
  const end = text.indexOf('\n');
  const names = headerNames(end === -1 ? text : text.slice(0, end));
  return TELLING_COLUMNS.every((name) => names.includes(name));
}

/** Rows between a position's first fill and the moment it was flat again belong to one trade. */
function groupByPosition(rows: readonly TradesListRow[]): TradesListRow[][] {
  const contracts = new Map<string, string>();
  const contractOf = ({ symbol }: TradesListRow) => {
    const known = contracts.get(symbol) ?? parseSymbol(symbol).contract;
    contracts.set(symbol, known);
    return known;
  };

  const groups: TradesListRow[][] = [];
  let current: TradesListRow[] | null = null;
  for (const row of rows) {
    const first: TradesListRow | undefined = current?.[0];
    const belongs =
      first !== undefined &&
      !row.beginsPosition &&
      row.account === first.account &&
      contractOf(row) === contractOf(first);
    if (current === null || !belongs) {
      current = [];
      groups.push(current);
    }
    current.push(row);
    if (row.endsPosition) current = null;
  }
  return groups;
}
