import { readFileSync } from 'node:fs';
import { join } from 'node:path';

/** The browser's version as its profile remembers it from the last run; null before the first one. */
export function lastBrowserVersion(profileFolder: string): string | null {
  try {
    return readFileSync(join(profileFolder, 'Last Version'), 'utf8').trim() || null;
  } catch {
    return null;
  }
}
