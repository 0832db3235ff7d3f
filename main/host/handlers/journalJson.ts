import { existsSync } from 'node:fs';
import { writeFile } from 'node:fs/promises';
import { basename, join } from 'node:path';
import { IPC_CHANNELS } from '../../../bridge/channels';
import { entryDay, setTradingDay } from '../../../shared/time/tradingDay';
import { weekKeyOf } from '../../../shared/time/weeks';
import { PC_ZONE } from '../../../shared/time/zoneTime';
import { type ExportRequest, isExportRequest } from '../../../shared/trades/exports';
import { setRiskSettings } from '../../../shared/trades/risk';
import { defaultJournalShotFolder } from '../../sierra/folderShots/folderShots';
import { JournalJsonError } from '../../sierra/journalJson/journalJsonFile';
import { importJournalJsonFile, previewJournalJson } from '../../sierra/journalJson/journalJsonImport';
import type { Journal } from '../../store/database';
import { listScreenshots } from '../../store/screenshots';
import { getSession } from '../../store/sessionRecords';
import { getRiskSettings, getTradingDay } from '../../store/settings';
import { listTagGroups } from '../../store/tagLists';
import { getTrades } from '../../store/trades';
import { listWeeklyNotes } from '../../store/weeklyNotes';
import { tradesToJson } from '../exports/exportJson';
import type { Services } from '../services';
import type { PriceMeasuring } from './needs';

/** The journal written out as JSON, and another journal's JSON export brought in. */
export function registerJournalJsonHandlers(services: Services & PriceMeasuring): void {
  const { journal, handle, host, measureTrades } = services;
  /** The files that the trader chose and saw a preview of; the page can have no others read. */
  const picked = new Set<unknown>();
  const checkedFile = (path: unknown): string => {
    if (typeof path !== 'string' || !picked.has(path)) throw new Error('Invalid file');
    return path;
  };

  handle(IPC_CHANNELS.exportTradesJson, async (request) => {
    if (!isExportRequest(request)) throw new Error('Invalid export request');
    const path = await host.dialogs.savePath({
      title: 'Export trades as JSON',
      defaultPath: join(host.folders.downloads, `kestrune-journal-${new Date().toISOString().slice(0, 10)}.json`),
      filters: [{ name: 'JSON', extensions: ['json'] }],
    });
    if (!path) return { status: 'cancelled' };
    const { text, count } = exportedJournal(journal, request);
    try {
      await writeFile(path, text);
    } catch (error) {
      console.error('JSON export failed', error);
      const message = 'The file could not be saved. Check that it is not open in another program.';
      return { status: 'failed', message };
    }
    return { status: 'saved', fileName: basename(path), count };
  });

  handle(IPC_CHANNELS.chooseJournalJson, async () => {
    const [path] = await host.dialogs.openFiles({
      title: "Choose the other journal's JSON export",
      filters: [{ name: 'Journal export (*.json)', extensions: ['json'] }],
    });
    if (path === undefined) return { status: 'cancelled' };
    try {
      const summary = previewJournalJson(journal, path, defaultJournalShotFolder());
      picked.add(path);
      return { status: 'ready', summary };
    } catch (error) {
      if (error instanceof JournalJsonError) return { status: 'failed', message: error.message };
      console.error('Reading the journal export failed', error);
      return { status: 'failed', message: "Couldn't read this file." };
    }
  });

  handle(IPC_CHANNELS.chooseJournalShotFolder, async (filePath) => {
    const path = checkedFile(filePath);
    const folder = await host.dialogs.openFolder({
      title: 'Choose the folder with its screenshots',
      defaultPath: defaultJournalShotFolder() ?? undefined,
    });
    return folder ? previewJournalJson(journal, path, folder) : null;
  });

  handle(IPC_CHANNELS.importJournalJson, (filePath, folder) => {
    const path = checkedFile(filePath);
    if (folder !== null && (typeof folder !== 'string' || !existsSync(folder))) throw new Error('Invalid folder');
    return importJournalJsonFile(journal, path, folder, measureTrades);
  });
}

/** The chosen trades with the day records and weekly notes of their trading days. */
function exportedJournal(journal: Journal, { tradeIds, rMode }: ExportRequest): { text: string; count: number } {
  // Nothing else makes the trader's rules active on this side of the bridge.
  setRiskSettings(getRiskSettings(journal));
  setTradingDay(getTradingDay(journal), PC_ZONE);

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
