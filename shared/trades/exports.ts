import { isRecord, isText, type KeyedRecord } from '../values/checks';
import { isRMode, type RMode } from './risk';
import { isTradeIdList } from './trade';

/** What the journal's own JSON export calls itself. */
export const JSON_EXPORT_FORMAT = 'kestrune-journal-export';

export type ExportRequest = { tradeIds: number[]; rMode: RMode };

export function isExportRequest(value: unknown): value is ExportRequest {
  return isRecord(value) && isTradeIdList(value.tradeIds) && isRMode(value.rMode);
}

export type DiagnosticsRequest = {
  includeTrades: boolean;
  /** The page's display preferences, as they stand in its storage. */
  screenPrefs: KeyedRecord;
};

export function isDiagnosticsRequest(value: unknown): value is DiagnosticsRequest {
  return (
    isRecord(value) &&
    typeof value.includeTrades === 'boolean' &&
    isRecord(value.screenPrefs) &&
    JSON.stringify(value.screenPrefs).length < 100_000
  );
}

/** Characters of a report document. */
export const MAX_PDF_TEXT = 99_999_999;

/** Stands in the body of a long report where a part begins that may be printed on its own, from a new page on. */
export const NEXT_PDF_PART = '<hr class="next-part"/>';

export type PdfExportRequest = {
  /** The whole report document. */
  html: string;
  fileName: string;
};

export function isPdfExportRequest(value: unknown): value is PdfExportRequest {
  return (
    isRecord(value) &&
    isText(value.html, MAX_PDF_TEXT) &&
    typeof value.fileName === 'string' &&
    /^[^\\/:*?"<>|]{1,150}\.pdf$/.test(value.fileName)
  );
}
