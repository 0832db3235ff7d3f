import { writeFile } from 'node:fs/promises';
import { userInfo } from 'node:os';
import { basename, join } from 'node:path';
import { IPC_CHANNELS } from '../../../bridge/channels';
import { isDiagnosticsRequest, isExportRequest, isPdfExportRequest } from '../../../shared/trades/exports';
import { setRiskSettings } from '../../../shared/trades/risk';
import { screenshotsByTrade } from '../../store/screenshots';
import { getRiskSettings } from '../../store/settings';
import { listTagGroups } from '../../store/tagLists';
import { getTrades } from '../../store/trades';
import type { VersionSource } from '../appVersions';
import { askSavePath } from '../askPaths';
import { diagnosticReport } from '../exports/diagnosticReport';
import { exportPdf } from '../exports/exportPdf';
import { tradesToCsv } from '../exports/tradesToCsv';
import { recentLog } from '../log';
import type { Services } from '../services';

/** Spreadsheets take a file without it for another encoding. */
const BYTE_ORDER_MARK = '\uFEFF';

export function registerExportHandlers({ journal, handle, host, appVersions }: Services & VersionSource): void {
  const today = () => new Date().toISOString().slice(0, 10);

  handle(IPC_CHANNELS.exportTradesCsv, async (request) => {
    if (!isExportRequest(request)) throw new Error('Invalid export request');
    const path = await host.dialogs.savePath({
      title: 'Export trades',
      defaultPath: join(host.folders.downloads, `kestrune-trades-${today()}.csv`),
      filters: [{ name: 'CSV (Excel)', extensions: ['csv'] }],
    });
    if (!path) return { status: 'cancelled' };
    const trades = getTrades(journal, request.tradeIds);
    setRiskSettings(getRiskSettings(journal));
    const screenshots = screenshotsByTrade(journal, request.tradeIds);
    const text = tradesToCsv(trades, listTagGroups(journal), request.rMode, screenshots);
    try {
      await writeFile(path, BYTE_ORDER_MARK + text);
    } catch (error) {
      console.error('Export failed', error);
      const message = 'The file could not be saved. Check that it is not open in another program.';
      return { status: 'failed', message };
    }
    return { status: 'saved', fileName: basename(path), count: trades.length };
  });

  handle(IPC_CHANNELS.exportPdf, (request) => {
    if (!isPdfExportRequest(request)) throw new Error('Invalid report');
    return exportPdf(host, request);
  });

  handle(IPC_CHANNELS.exportDiagnostics, async (request) => {
    if (!isDiagnosticsRequest(request)) throw new Error('Invalid request');
    const path = await askSavePath(host, {
      title: 'Save the diagnostic report',
      defaultPath: join(host.folders.downloads, `Kestrune diagnostics ${today()}.txt`),
      filters: [{ name: 'Text', extensions: ['txt'] }],
    });
    if (path === null) return { status: 'cancelled' };
    setRiskSettings(getRiskSettings(journal));
    const report = diagnosticReport(journal, {
      ...request,
      versions: appVersions(),
      log: recentLog(host.folders.data),
      homeFolder: host.folders.home,
      userName: userInfo().username,
      now: new Date(),
    });
    try {
      await writeFile(path, report);
    } catch (error) {
      console.error('Diagnostic report failed', error);
      return { status: 'failed', message: 'The file could not be saved.' };
    }
    return { status: 'saved', fileName: basename(path), count: 1 };
  });
}
