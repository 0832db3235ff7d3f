import { existsSync } from 'node:fs';
import { open, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import type { ExportOutcome } from '../../../bridge/operations';
import type { PdfExportRequest } from '../../../shared/trades/exports';
import { isRecord, isText } from '../../../shared/values/checks';
import type { Host } from '../../platform/host';
import { askSavePath, testSaveFolder } from '../askPaths';
import { MAY_BE_OPEN } from './saveExport';

/** Prints a report page to a PDF file of the trader's choice, and opens it. */
export async function exportPdf(
  host: Host,
  { html, fileName }: PdfExportRequest,
): Promise<ExportOutcome<{ status: 'saved'; path: string }>> {
  const path = await askSavePath(host, {
    title: 'Save the PDF report',
    defaultPath: join(host.folders.downloads, fileName),
    filters: [{ name: 'PDF', extensions: ['pdf'] }],
  });
  if (path === null) return { status: 'cancelled' };
  const testRun = testSaveFolder(host) !== null;
  try {
    // Printing can take minutes; a file that can't be replaced is told of before.
    if (existsSync(path)) await (await open(path, 'r+')).close();
    await writeFile(path, await host.printPdf(html));
    if (testRun) await writeFile(`${path}.html`, html);
  } catch (error) {
    console.error('PDF export failed', error);
    return { status: 'failed', message: failureText(error) };
  }
  if (!testRun) host.shell.openFile(path).catch((error) => console.error('Opening the PDF failed', error));
  return { status: 'saved', path };
}

function failureText(error: unknown): string {
  // The system's own errors, which carry a code, are about the file.
  if (isRecord(error) && isText(error.code)) return MAY_BE_OPEN;
  return error instanceof Error ? error.message : String(error);
}
