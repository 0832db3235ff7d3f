import { readFileSync } from 'node:fs';

/** The text of a file that Sierra Chart saved: UTF-16 when it begins with that byte-order mark, otherwise UTF-8. */
export function readTextFile(path: string): string {
  const bytes = readFileSync(path);
  return bytes[0] === 0xff && bytes[1] === 0xfe ? bytes.toString('utf16le', 2) : bytes.toString('utf8');
}

/** True for the file system's "no such file" error. */
export function isNotFound(error: unknown): boolean {
  return error instanceof Error && 'code' in error && error.code === 'ENOENT';
}
