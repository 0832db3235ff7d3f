import { writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import type { ExportOutcome } from '../../../bridge/operations';
import type { PdfExportRequest } from '../../../shared/trades/exports';
import type { Host } from '../../platform/host';
import { askSavePath, testSaveFolder } from '../askPaths';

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
    await writeFile(path, await host.printPdf(html));
    if (testRun) await writeFile(`${path}.html`, html);
  } catch (error) {
    return { status: 'failed', message: error instanceof Error ? error.message : String(error) };
  }
  if (!testRun) host.shell.openFile(path).catch((error) => console.error('Opening the PDF failed', error));
  return { status: 'saved', path };
}
