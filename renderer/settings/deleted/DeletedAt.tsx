/*
 * Shows when an entry was deleted, as a formatted timestamp.
 */
import { formatTimestamp } from '../../../shared/values/format';

export function DeletedAt({ at }: { at: string }) {
  return <span>Deleted {formatTimestamp(at)}</span>;
}
