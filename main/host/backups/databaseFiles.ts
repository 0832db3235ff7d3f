import { cpSync, existsSync } from 'node:fs';

/** Changes that the database has not yet taken over lie in a file beside it. */
export function copyDatabaseFiles(from: string, to: string): void {
  cpSync(from, to);
  if (existsSync(`${from}-wal`)) cpSync(`${from}-wal`, `${to}-wal`);
}
