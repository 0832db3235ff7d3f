import { readdirSync, statSync } from 'node:fs';
import { join } from 'node:path';

/**
 * The folder's regular files whose names fit, each with a text that changes when the file does.
 * Raises the file system's error when the folder can't be listed.
 */
export function fileFingerprints(folder: string, fits: (name: string) => boolean): Map<string, string> {
  const files = new Map<string, string>();
  for (const name of readdirSync(folder).filter(fits)) {
    const path = join(folder, name);
    // A file can go, or be locked, between the listing and this look.
    const stats = statIfReadable(path);
    if (stats?.isFile()) files.set(path, `${stats.size}:${stats.mtimeMs}`);
  }
  return files;
}

function statIfReadable(path: string) {
  try {
    return statSync(path);
  } catch {
    return undefined;
  }
}
