import { entryDay } from '../../../shared/time/tradingDay';
import { weekKeyOf } from '../../../shared/time/weeks';
import type { ExportRequest } from '../../../shared/trades/exports';
import type { Journal } from '../../store/database';
import { listScreenshots } from '../../store/screenshots';
import { getSession } from '../../store/sessionRecords';
import { listTagGroups } from '../../store/tagLists';
import { getTrades } from '../../store/trades';
import { listWeeklyNotes } from '../../store/weeklyNotes';
import { tradesToJson } from './tradesToJson';

/** The chosen trades with the day records and weekly notes of their trading days. */
export function journalToJson(journal: Journal, { tradeIds, rMode }: ExportRequest): { text: string; count: number } {
  const trades = getTrades(journal, tradeIds);
  const days = [...new Set(trades.map(entryDay))].sort();
  const weeks = new Set(days.map((day) => weekKeyOf(day)));
  const withScreenshots = trades.filter((trade) => trade.screenshotCount > 0);
  const text = tradesToJson(trades, listTagGroups(journal), rMode, {
    screenshots: new Map(withScreenshots.map(({ id }) => [id, listScreenshots(journal, { tradeId: id })])),
    sessions: days
      .map((day) => getSession(journal, day))
      .filter(({ notes, tags }) => notes.trim() !== '' || tags.length > 0),
    weeklyNotes: listWeeklyNotes(journal).filter(({ week }) => weeks.has(week)),
  });
  return { text, count: trades.length };
}
