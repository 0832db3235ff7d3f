import { isRecord } from '../../shared/values/checks';

/** Whether the database failed since its file is broken, and not since it is held, locked or out of reach. */
export function isDamaged(error: unknown): boolean {
  return isRecord(error) && /^SQLITE_(CORRUPT|NOTADB)/.test(String(error.code));
}
