import { closeSync, openSync, readFileSync, readSync } from 'node:fs';

/** The text of a file that Sierra Chart saved: UTF-16 when it begins with that byte-order mark, otherwise UTF-8. */
export function readTextFile(path: string): string {
  return textOf(readFileSync(path));
}

const START_BYTES = 16_384;

/** The first lines of a file, however long it is. */
export function readTextStart(path: string): string {
  const file = openSync(path, 'r');
  try {
    const bytes = Buffer.alloc(START_BYTES);
    return textOf(bytes.subarray(0, readSync(file, bytes)));
  } finally {
    closeSync(file);
  }
}

function textOf(bytes: Buffer): string {
  return bytes[0] === 0xff && bytes[1] === 0xfe ? bytes.toString('utf16le', 2) : bytes.toString('utf8');
}

/** True when the file system refused, mostly because another program has the file open. */
export function isFileError(error: unknown): boolean {
  return error instanceof Error && 'syscall' in error;
}

/** True for the file system's "no such file" error. */
export function isNotFound(error: unknown): boolean {
  return error instanceof Error && 'code' in error && error.code === 'ENOENT';
}
