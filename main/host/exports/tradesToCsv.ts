import { ticksPerContract } from '../../../shared/trades/contracts';
import { durationSeconds, initialRisk, netPnl, type RMode, rValue } from '../../../shared/trades/risk';
import type { TagGroup, TagGroupKind } from '../../../shared/trades/tags';
import type { StoredTrade } from '../../../shared/trades/trade';
import { valueOf as valueNamed, valueNamesOf } from '../../../shared/trades/tradeValues';
import { exportedScreenshotName } from '../../screenshots/screenshotFiles';
import { csvCell } from './csvCell';

type Cell = string | number | null | undefined;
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
  ['R', ({ trade, rMode }) => rValue(trade, rMode)],
  ['Ticks per contract', ({ trade }) => ticksPerContract(trade)],
  ['Duration (seconds)', ({ trade }) => durationSeconds(trade)],
  ['Strategy', ({ trade, groups }) => tagNames(trade, groups, ['strategy'])],
  ['Checklist', ({ trade, groups }) => tagNames(trade, groups, ['pretrade', 'checklist'])],
  ['Notes', ({ trade }) => trade.journalNote],
  ['Exit date', ({ trade }) => trade.exitTime.slice(0, 10)],
  ['Exit time', ({ trade }) => trade.exitTime.slice(11, 19)],
  ['Target price', ({ trade }) => trade.targetPrice],
];

export const HEADER: readonly string[] = COLUMNS.map(([header]) => header);

/** The trades as CSV text, in their order; with screenshots given, a last column names each trade's files. */
export function tradesToCsv(
  trades: readonly StoredTrade[],
  groups: readonly TagGroup[],
  rMode: RMode,
  screenshots?: ReadonlyMap<number, readonly string[]>,
): string {
  const valueNames = valueNamesOf(trades);
  const header = [...HEADER, ...valueNames, ...(screenshots ? ['Screenshots'] : [])];
  const rows = trades.map((trade) => [
    ...COLUMNS.map(([, cell]) => cell({ trade, groups, rMode })),
    ...valueNames.map((name) => valueNamed(trade, name)),
    ...(screenshots ? [(screenshots.get(trade.id) ?? []).map(exportedScreenshotName).join('; ')] : []),
  ]);
  return [header, ...rows].map((cells) => `${cells.map(csvCell).join(',')}\r\n`).join('');
}

function tagNames(trade: StoredTrade, groups: readonly TagGroup[], kinds: readonly TagGroupKind[]): string {
  if (trade.tags.length === 0) return '';
  const scores = new Map(trade.tags.map(({ tagId, score }) => [tagId, score]));
  return groups
    .filter(({ kind }) => kinds.includes(kind))
    .flatMap(({ tags }) => tags.filter(({ id }) => scores.has(id)))
    .map(({ id, name, gaugeMax }) => {
      const score = scores.get(id) ?? null;
      return gaugeMax === null || score === null ? name : `${name} ${score}/${gaugeMax}`;
    })
    .join('; ');
}
