/*
 * Words the latest automatic import: a failure gives its own message unchanged, a success its time
 * and how many trades were new.
 */
import type { AutoImportResult } from '../../../shared/settings/autoImport';
import { formatTimestamp, plural } from '../../../shared/values/format';

/** How the folder watch last fared. */
export function lastImportText(last: AutoImportResult): string {
  if (!last.ok) return last.message;
  const what = last.added === 0 ? 'no new trades' : plural(last.added, 'new trade');
  return `Last checked ${formatTimestamp(last.at)}: ${what}.`;
}
