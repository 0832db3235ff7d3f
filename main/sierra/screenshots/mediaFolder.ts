import { existsSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { isRecord } from '../../../shared/checks';

let dataFolder = '';
let chosen: string | null = null;

/** Takes up the screenshots folder that the trader chose, before anything works with screenshots. */
export function loadMediaFolder(applicationData: string): void {
  dataFolder = applicationData;
  chosen = readChoice(join(applicationData, 'media-folder.json'));
  if (chosen !== null && !existsSync(chosen)) console.warn(`The screenshots folder can't be found: ${chosen}`);
}

export function defaultScreenshotsFolder(): string {
  return join(dataFolder, 'screenshots');
}

/** The folder that every screenshot file is kept in. */
export function screenshotsFolder(): string {
  return chosen ?? defaultScreenshotsFolder();
}

function readChoice(file: string): string | null {
  try {
    const stored: unknown = JSON.parse(readFileSync(file, 'utf8'));
    return isRecord(stored) && typeof stored.folder === 'string' && stored.folder !== '' ? stored.folder : null;
  } catch {
    return null;
  }
}
