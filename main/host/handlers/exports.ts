/*
 * Answers the requests that write files: trades as CSV or JSON, a report as PDF and the diagnostic
 * report. Apart from the PDF, which has its own export, a handler describes the file and the words
 * for a failure, then passes saveExport a function that produces the content. Requests are checked
 * first, so a bad one fails before an export starts.
 */
import { userInfo } from 'node:os';
import { IPC_CHANNELS } from '../../../bridge/channels';
import { isDiagnosticsRequest, isExportRequest, isPdfExportRequest } from '../../../shared/trades/exports';
import type { SavePathOptions } from '../../platform/host';
import type { VersionSource } from '../appVersions';
import { askSavePath } from '../askPaths';
import { diagnosticReport } from '../exports/diagnosticReport';
import { exportPdf } from '../exports/exportPdf';
import { journalToJson } from '../exports/journalToJson';
import { MAY_BE_OPEN, saveExport } from '../exports/saveExport';
import { tradesToCsv } from '../exports/tradesToCsv';
import { recentLog } from '../log';
import type { Services } from '../services';

/** Spreadsheets take a file without it for another encoding. */
const BYTE_ORDER_MARK = '\uFEFF';

export function registerExportHandlers(services: Services & VersionSource): void {
  const { journal, handle, host, appVersions } = services;

  handle(IPC_CHANNELS.exportTradesCsv, async (request) => {
    if (!isExportRequest(request)) throw new Error('Invalid export request');
    const file = {
      title: 'Export trades',
      name: 'kestrune-trades-',
      extension: 'csv',
      type: 'CSV (Excel)',
      failure: { log: 'Export failed', message: MAY_BE_OPEN },
    };
    // The mark has to be the first thing yielded, since it counts only at the start of a file.
    // Returning the result of yield* passes on the rows and also the final value of tradesToCsv,
    // which a plain yield* would drop.
    return saveExport(services, file, function* () {
      yield BYTE_ORDER_MARK;
      return yield* tradesToCsv(journal, request, true);
    });
  });

  handle(IPC_CHANNELS.exportTradesJson, async (request) => {
    if (!isExportRequest(request)) throw new Error('Invalid export request');
    const file = {
      title: 'Export trades as JSON',
      name: 'kestrune-journal-',
      extension: 'json',
      type: 'JSON',
      failure: { log: 'JSON export failed', message: MAY_BE_OPEN },
    };
    // The content comes from a function, so saveExport decides when the journal is read.
    return saveExport(services, file, () => journalToJson(journal, request));
  });

  handle(IPC_CHANNELS.exportPdf, (request) => {
    if (!isPdfExportRequest(request)) throw new Error('Invalid report');
    return exportPdf(host, request);
  });

  handle(IPC_CHANNELS.exportDiagnostics, async (request) => {
    if (!isDiagnosticsRequest(request)) throw new Error('Invalid request');
    const file = {
      title: 'Save the diagnostic report',
      name: 'Kestrune diagnostics ',
      extension: 'txt',
      type: 'Text',
      failure: { log: 'Diagnostic report failed', message: 'The file could not be saved.' },
      // This export brings its own way of asking for the path, calling askSavePath with the host
      // directly.
      ask: (options: SavePathOptions) => askSavePath(host, options),
    };
    // The request is spread first, so a field of the same name sent by the page can't replace the
    // versions, log, folder, name or time set here.
    return saveExport(services, file, () =>
      diagnosticReport(journal, {
        ...request,
        versions: appVersions(),
        log: recentLog(host.folders.data),
        homeFolder: host.folders.home,
        userName: userInfo().username,
        now: new Date(),
      }),
    );
  });
}
