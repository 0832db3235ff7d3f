/*
 * Writes trades as CSV in two passes. The first reads all of them in parts, because the header
 * must name each value that occurs in any trade before the first row can go out; the second turns
 * the kept parts into rows. Fixed columns come first, then the values by name, then the
 * screenshots if wanted, and header and rows must follow this same order. Cells are escaped in one
 * place, where a line is put together.
 */
import { sumOf } from '../../../shared/stats/average';
import { ticksPerContract } from '../../../shared/trades/contracts';
import type { ExportRequest } from '../../../shared/trades/exports';
import { durationSeconds, initialRisk, netPnl, type RMode, rValue } from '../../../shared/trades/risk';
import type { TagGroup, TagGroupKind } from '../../../shared/trades/tags';
import type { StoredTrade } from '../../../shared/trades/trade';
import { valueOf as valueNamed, valueNamesOf } from '../../../shared/trades/tradeValues';
import { shownValue } from '../../../shared/values/money';
import { exportedScreenshotName } from '../../screenshots/screenshotFiles';
import type { Journal } from '../../store/database';
import { screenshotsByTrade } from '../../store/screenshots';
import { listTagGroups } from '../../store/tags/tagLists';
import { csvCell } from './csvCell';
import { type ExportText, tradesInParts } from './exportText';

/**
 * What csvCell accepts; null and undefined become empty cells, so a column can return a missing
 * figure as it is.
 */
type Cell = string | number | null | undefined;
/**
 * What a column may draw on: the trade itself, the tag lists for names and order, and which result
 * R is based on.
 */
type Row = { trade: StoredTrade; groups: readonly TagGroup[]; rMode: RMode };

/** The columns that every file has, by their headers. */
const COLUMNS: readonly (readonly [header: string, cell: (row: Row) => Cell])[] = [
  ['Date', ({ trade }) => trade.entryTime.slice(0, 10)],
  ['Time', ({ trade }) => trade.entryTime.slice(11, 19)],
  ['Symbol', ({ trade }) => trade.symbol],
  ['Contract', ({ trade }) => trade.contract],
  ['Side', ({ trade }) => (trade.direction === 'long' ? 'Long' : 'Short')],
  ['Account', ({ trade }) => trade.account],
  ['Sim', ({ trade }) => (trade.isSim ? 'Yes' : 'No')],
  ['Quantity', ({ trade }) => trade.quantity],
  ['Entry price', ({ trade }) => trade.entryPrice],
  ['Exit price', ({ trade }) => trade.exitPrice],
  ['Stop price', ({ trade }) => trade.stopPrice],
  ['Gross P&L', ({ trade }) => trade.grossPnl],
  ['Commission', ({ trade }) => trade.commission],
  ['Net P&L', ({ trade }) => netPnl(trade)],
  ['Initial risk', ({ trade }) => initialRisk(trade)],
  ['R', ({ trade, rMode }) => shownValue(rValue(trade, rMode))],
  ['Ticks per contract', ({ trade }) => ticksPerContract(trade)],
  ['Duration (seconds)', ({ trade }) => durationSeconds(trade)],
  ['Strategy', ({ trade, groups }) => tagNames(trade, groups, ['strategy'])],
  ['Checklist', ({ trade, groups }) => tagNames(trade, groups, ['pretrade', 'checklist'])],
  ['Notes', ({ trade }) => trade.journalNote],
  ['Exit date', ({ trade }) => trade.exitTime.slice(0, 10)],
  ['Exit time', ({ trade }) => trade.exitTime.slice(11, 19)],
  ['Target price', ({ trade }) => trade.targetPrice],
];

/**
 * Taken from the columns themselves, so a header can't drift from its cells when a column is added
 * or moved.
 */
export const HEADER: readonly string[] = COLUMNS.map(([header]) => header);

/** The trades as CSV text, in the order of the ids; a last column may name each trade's screenshots. */
export function* tradesToCsv(
  journal: Journal,
  { tradeIds, rMode }: ExportRequest,
  withScreenshots: boolean,
): ExportText {
  const groups = listTagGroups(journal);
  // The header names the values of all trades.
  const parts: StoredTrade[][] = [];
  // The trades stay in memory until their rows are written, so only the work is split up, not the
  // storage.
  for (const trades of tradesInParts(journal, tradeIds)) {
    parts.push(trades);
    // Adds nothing to the file, but hands control back after each part; without it the whole first
    // pass would run in one stretch.
    yield '';
  }
  const valueNames = valueNamesOf(parts.flat());
  yield line([...HEADER, ...valueNames, ...(withScreenshots ? ['Screenshots'] : [])]);

  for (const trades of parts) {
    const ids = trades.map(({ id }) => id);
    // One query fetches the screenshots of a whole part. Without the column this stays undefined,
    // and the rows leave out the cell just as the header does.
    const files = withScreenshots ? screenshotsByTrade(journal, ids) : undefined;
    const rows = trades.map((trade) =>
      line([
        ...COLUMNS.map(([, cell]) => cell({ trade, groups, rMode })),
        ...valueNames.map((name) => valueNamed(trade, name)),
        ...(files ? [(files.get(trade.id) ?? []).map(exportedScreenshotName).join('; ')] : []),
      ]),
    );
    // Each line already ends in its own break, so nothing is put between them.
    yield rows.join('');
  }
  // Adds up the trades read, without header or empty pieces.
  return sumOf(parts.map(({ length }) => length));
}

/**
 * Ends lines with CR and LF, the last one included. Cells are passed raw and quoted here, so a
 * column that quoted its own text would be quoted twice.
 */
function line(cells: readonly Cell[]): string {
  return `${cells.map(csvCell).join(',')}\r\n`;
}

/**
 * The names follow the order of the tag lists, not that in which the trade carries them or in
 * which the kinds are given.
 */
function tagNames(trade: StoredTrade, groups: readonly TagGroup[], kinds: readonly TagGroupKind[]): string {
  if (trade.tags.length === 0) return '';
  const scores = new Map(trade.tags.map(({ tagId, score }) => [tagId, score]));
  return groups
    .filter(({ kind }) => kinds.includes(kind))
    .flatMap(({ tags }) => tags.filter(({ id }) => scores.has(id)))
    .map(({ id, name, gaugeMax }) => {
      // The filter above let through only carried tags, so null here means no score. A gauge up to
      // 5 scored 4 reads 'Calm 4/5'; without a score just 'Calm' remains.
      const score = scores.get(id) ?? null;
      return gaugeMax === null || score === null ? name : `${name} ${score}/${gaugeMax}`;
    })
    .join('; ');
}
