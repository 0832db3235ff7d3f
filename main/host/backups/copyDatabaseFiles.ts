import { copyFileSync, existsSync } from 'node:fs';

/** Changes that the database has not yet taken over lie in a file beside it. */
export function copyDatabaseFiles(from: string, to: string): void {
  copyFileSync(from, to);
  if (existsSync(`${from}-wal`)) copyFileSync(`${from}-wal`, `${to}-wal`);
}
