import { writeFileSync } from 'node:fs';
import { isText } from '../../shared/values/checks';
import { discardFile, moveFile } from './fileSteps';
import { readJsonRecord } from './readJsonRecord';

/** The folder that a small file of its own names; null when it names none. */
export function readFolderNote(file: string): string | null {
  const folder = readJsonRecord(file)?.folder;
  return isText(folder) && folder !== '' ? folder : null;
}

/** A failure leaves the old note as it was. */
export function writeFolderNote(file: string, folder: string | null): void {
  const next = `${file}.tmp`;
  try {
    writeFileSync(next, JSON.stringify({ folder }, null, 2), { flush: true });
    moveFile(next, file);
  } catch (error) {
    discardFile(next);
    throw error;
  }
}
