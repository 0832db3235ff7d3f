import type { AutoImportResult } from '../../../shared/settings/autoImport';
import { formatTimestamp } from '../../../shared/values/format';
import { tradeWord } from './tradeWord';

/** How the folder watch last fared. */
export function lastImportText(last: AutoImportResult): string {
  if (!last.ok) return last.message;
  const what = last.added === 0 ? 'no new trades' : `${last.added} new ${tradeWord(last.added)}`;
  return `Last checked ${formatTimestamp(last.at)}: ${what}.`;
}
