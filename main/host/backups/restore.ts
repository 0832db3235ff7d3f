import { mkdirSync } from 'node:fs';
import { screenshotsFolder } from '../../screenshots/mediaFolder';
import { backUp } from './backUp';
import type { JournalPlace } from './ownBackups';
import { BackupError, stageRestore } from './stageRestore';

export type JournalSwap = {
  /** Puts the staged backup in the journal's place and loads the page anew. */
  swapJournal(): void;
};

/** The answer must reach the page before its journal is replaced. */
const SWAP_AFTER_MS = 300;

/**
 * Restores a backup after a safety copy of the current journal. Raises a BackupError when the backup can't be
 * restored; otherwise `swap`, which puts the staged backup in place, runs a moment later.
 */
export function restore(place: JournalPlace, name: string, swap: () => void): void {
  needScreenshotsFolder();
  // The safety copy may push the chosen backup out of its group: it must not be deleted before it is restored.
  backUp(place, 'before-restore', name);
  stageRestore(place, name);
  setTimeout(swap, SWAP_AFTER_MS);
}

/** Without it the swap would fail, when the trader has already been told that all is well. */
function needScreenshotsFolder(): void {
  try {
    mkdirSync(screenshotsFolder(), { recursive: true });
  } catch (error) {
    console.error('Restoring the backup failed', error);
    throw new BackupError('The screenshots folder can’t be found. Is the drive connected?');
  }
}
