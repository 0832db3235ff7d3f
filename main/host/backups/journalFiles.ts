import { copyFileSync, cpSync, existsSync, mkdirSync, statSync } from 'node:fs';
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
  for (const name of names) {
    const [picture, copy] = [join(from, name), join(to, name)];
    // Cut off while it is written once more, a picture that is there would be lost.
    if (sizeOf(copy) !== sizeOf(picture)) cpSync(picture, copy, { preserveTimestamps: true, dereference: true });
  }
  return names;
}

function sizeOf(file: string): number | undefined {
  return statSync(file, { throwIfNoEntry: false })?.size;
}
