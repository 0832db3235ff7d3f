import type { ExportOutcome } from '../../../bridge/operations';
import type { ExportNoticeState } from '../../kit/messages/useExportNotice';

export type PdfOutcome = ExportOutcome<{ status: 'saved'; path: string }>;

/** Where a PDF was saved or why it wasn't; nothing when the trader cancelled. */
export function pdfNotice(outcome: PdfOutcome): ExportNoticeState | undefined {
  switch (outcome.status) {
    case 'cancelled':
      return undefined;
    case 'saved':
      return { ok: true, text: `PDF saved: ${outcome.path}` };
    case 'failed':
      return { ok: false, text: `Couldn't create the PDF: ${outcome.message}` };
  }
}
