import { slowFileWork } from '../../platform/endProcess';

let last: Promise<unknown> = Promise.resolve();
let underWay = 0;

/**
 * Backups, and whatever moves or replaces what they copy, come one after another. A restore, say, must still find the
 * safety copy that was made for it.
 */
export function inBackupTurn<Result>(work: () => Promise<Result>): Promise<Result> {
  underWay += 1;
  const turn = slowFileWork(last.then(work, work)).finally(() => {
    underWay -= 1;
  });
  last = turn;
  return turn;
}

/** Resolves when the last one is done, also of those that come meanwhile. */
export async function backupsDone(): Promise<void> {
  while (underWay > 0) await last.catch(() => {});
}
