import { compareText } from '../values/compareText';
import type { StoredTrade } from './trade';

/** The order in which trades were entered; those of the same second by id. */
export function byEntry(a: Pick<StoredTrade, 'entryTime' | 'id'>, b: Pick<StoredTrade, 'entryTime' | 'id'>): number {
  return compareText(a.entryTime, b.entryTime) || a.id - b.id;
}
