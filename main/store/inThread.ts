import { once } from 'node:events';
import { createRequire } from 'node:module';
import { Worker } from 'node:worker_threads';
import type BetterSqlite3 from 'better-sqlite3';

/** Work on a database file. It runs from its text alone, so it uses nothing but what it is handed. */
type DatabaseWork<Args extends unknown[], Result> = (driver: typeof BetterSqlite3, ...args: Args) => Result;

/** Works on a database in a thread of its own: a large one on a slow drive takes long, and nothing else waits for it. */
export async function inThread<Args extends unknown[], Result>(
  work: DatabaseWork<Args, Result>,
  ...args: Args
): Promise<Result> {
  const driver = createRequire(import.meta.url).resolve('better-sqlite3');
  const script = `const { parentPort, workerData } = require('node:worker_threads');
    parentPort.postMessage((${work})(require(${JSON.stringify(driver)}), ...workerData));`;
  const [result] = await once(new Worker(script, { eval: true, workerData: args }), 'message');
  return result;
}
