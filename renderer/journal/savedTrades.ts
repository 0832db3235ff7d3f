import type { ExportOutcome, SavedFile } from '../../bridge/operations';
import { formatNumber } from '../../shared/values/format';
import type { ExportNoticeState } from '../kit/messages/useExportNotice';

/** What to tell of trades written to a file; nothing when the trader called it off. */
export function savedTrades(answer: ExportOutcome<SavedFile>): ExportNoticeState | undefined {
  if (answer.status === 'cancelled') return undefined;
  if (answer.status === 'failed') return { ok: false, text: answer.message };
  return { ok: true, text: `Saved ${formatNumber(answer.count)} trades to ${answer.fileName}.` };
}
