import { readFileSync } from 'node:fs';
import { open, readFile } from 'node:fs/promises';

/** The text of a file that Sierra Chart saved: UTF-16 when it begins with that byte-order mark, otherwise UTF-8. */
export function readTextFile(path: string): string {
  return textOf(readFileSync(path));
}

/** The same without keeping the program waiting for the file. */
export async function loadTextFile(path: string): Promise<string> {
  return textOf(await readFile(path));
}

const START_BYTES = 16_384;

/** The first lines of a file, however long it is. */
export async function loadTextStart(path: string): Promise<string> {
  const file = await open(path, 'r');
  try {
    const bytes = Buffer.alloc(START_BYTES);
    const { bytesRead } = await file.read(bytes, 0, START_BYTES, 0);
    return textOf(bytes.subarray(0, bytesRead));
  } finally {
    await file.close();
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
