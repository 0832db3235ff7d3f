import { mkdir } from 'node:fs/promises';
import { pause } from '../../platform/pause';
import { keepScreenshotFiles } from '../../screenshots/deleteScreenshotFiles';
import { screenshotsFolder } from '../../screenshots/mediaFolder';
import { journalState } from '../../store/journalState';
import { markStaged } from './applyStagedRestore';
import { backUp } from './backUp';
import { restoreFailed } from './backupProblem';
import { inBackupTurn } from './backupTurn';
import { catchUp } from './catchUp';
import { backupRoot, type JournalPlace } from './ownBackups';
import { withBackup } from './removeOldBackups';
import { removeReplaced, screenshotsIn } from './replacedScreenshots';
import { BackupError, stageRestore } from './stageRestore';

export type JournalSwap = {
  /**
   * Loads the page anew and puts the staged backup in the journal's place. `finish` comes right before that, and after
   * the last that the old page had to save.
   */
  swapJournal(finish: () => void): Promise<void>;
};

/** The answer must reach the page before its journal is replaced. */
const SWAP_AFTER_MS = 300;

/**
 * Restores a backup after a safety copy of the current journal. Fails with a BackupError when the backup can't be
 * restored; otherwise it is staged when this ends, and a moment later takes the journal's place.
 */
export function restore(place: JournalPlace, name: string, swapJournal: JournalSwap['swapJournal']): Promise<void> {
  // The trader may choose another backup folder before it is this one's turn.
  const from = backupRoot(place);
  return new Promise((resolve, reject) => {
    const work = async () => {
      const { safetyCopy, finish } = await prepare(place, name, from);
      resolve();
      try {
        await pause(SWAP_AFTER_MS);
        let replaced: string[] = [];
        await swapJournal(() => {
          replaced = screenshotsIn(place.journal);
          finish();
        });
        await removeReplaced(place.journal, replaced, safetyCopy);
      } catch (error) {
        // Nobody waits for it any more, and the journal may already be replaced.
        console.error('Finishing the restore failed', error);
      }
    };
    withBackup(name, () => inBackupTurn(() => keepScreenshotFiles(place.journal, work))).catch(reject);
  });
}

/** The trader goes on working meanwhile; `finish` takes along what is written until the end. */
async function prepare(place: JournalPlace, name: string, from: string) {
  await needScreenshotsFolder();
  const before = journalState(place.journal);
  const safetyCopy = await backUp(place, 'before-restore');
  await stageRestore(place, name, from);
  const finish = () => {
    try {
      if (journalState(place.journal) !== before) catchUp(place.journal, safetyCopy);
      markStaged(place.folders.data, name);
    } catch (error) {
      restoreFailed(error);
    }
  };
  return { safetyCopy, finish };
}

/** Without it the swap would fail, when the trader has already been told that all is well. */
async function needScreenshotsFolder(): Promise<void> {
  try {
    await mkdir(screenshotsFolder(), { recursive: true });
  } catch (error) {
    console.error('Restoring the backup failed', error);
    throw new BackupError('The screenshots folder can’t be found. Is the drive connected?');
  }
}
