import { kestrune } from '../../../../bridge/client';
import type { PdfExportRequest } from '../../../../shared/trades/exports';

/** Lets the trader save a built daily card as a PDF. */
export function saveDailyCard({ html, fileName }: PdfExportRequest) {
  return kestrune.exportPdf({ html, fileName });
}
