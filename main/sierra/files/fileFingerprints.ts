import type { Stats } from 'node:fs';
import { readdir, stat } from 'node:fs/promises';
import { join } from 'node:path';

/**
 * The folder's regular files whose names fit, each with a text that changes when the file does.
 * Raises the file system's error when the folder can't be listed.
 */
export async function fileFingerprints(folder: string, fits: (name: string) => boolean): Promise<Map<string, string>> {
  const files = new Map<string, string>();
  for (const name of (await readdir(folder)).filter(fits)) {
    const path = join(folder, name);
    // A file can go, or be locked, between the listing and this look.
    const stats = await stat(path).catch((): Stats | undefined => undefined);
    if (stats?.isFile()) files.set(path, fingerprintOf(stats));
  }
  return files;
}

export function fingerprintOf({ size, mtimeMs }: Stats): string {
  return `${size}:${mtimeMs}`;
}
