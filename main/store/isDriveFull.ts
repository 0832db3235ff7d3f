import { isRecord } from '../../shared/values/checks';

/** Whether the database failed for want of room; it then leaves its file as it was. */
export function isDriveFull(error: unknown): boolean {
  return isRecord(error) && /^SQLITE_(FULL|IOERR_SHMSIZE)/.test(String(error.code));
}
