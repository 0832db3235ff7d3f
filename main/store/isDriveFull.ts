import { isRecord } from '../../shared/values/checks';

/** Whether a file couldn't be written for want of room; the database then leaves its own as it was. */
export function isDriveFull(error: unknown): boolean {
  return isRecord(error) && /^(ENOSPC|SQLITE_FULL|SQLITE_IOERR_SHMSIZE)/.test(String(error.code));
}
