import { copyFileSync, cpSync, existsSync, mkdirSync } from 'node:fs';
import { join } from 'node:path';
import { screenshotFiles } from '../../screenshots/screenshotFiles';

// A link is copied as the file behind it: a backup must hold everything itself, and a journal must not write elsewhere.

/** Changes that the database has not yet taken over lie in a file beside it. */
export function copyDatabaseFiles(from: string, to: string): void {
  copyFileSync(from, to);
  if (existsSync(`${from}-wal`)) copyFileSync(`${from}-wal`, `${to}-wal`);
}

/** Copies the screenshot files of a folder, and nothing else; answers their names. */
export function copyScreenshots(from: string, to: string): string[] {
  const names = screenshotFiles(from);
  if (names.length > 0) mkdirSync(to, { recursive: true });
  for (const name of names) cpSync(join(from, name), join(to, name), { preserveTimestamps: true, dereference: true });
  return names;
}
