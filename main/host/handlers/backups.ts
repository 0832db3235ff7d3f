/*
 * Answers the page's requests about backups: their state and settings, the folder they go to,
 * making one by hand and restoring one. The handlers share one place, made of the journal and the
 * host's folders, and those that change something finish by building the state anew. A failed
 * backup or restore is an answer with a message and the current state, while an argument of the
 * wrong shape fails the call.
 */
import { mkdir } from 'node:fs/promises';
import { IPC_CHANNELS } from '../../../bridge/channels';
import { type BackupState, isBackupSettings } from '../../../shared/settings/backup';
import { isText } from '../../../shared/values/checks';
import { backUp } from '../backups/backUp';
import { folderMeant, listBackups } from '../backups/backupFolder';
import { backupFailed, tryBackup } from '../backups/backupProblem';
import { inBackupTurn } from '../backups/backupTurn';
import { findLostJournal } from '../backups/lostJournal';
import { backupRecords, backupRoot, changeBackupSettings, lookForBackups } from '../backups/ownBackups';
import { type JournalSwap, restore } from '../backups/restore';
import { BackupError } from '../backups/stageRestore';
import type { Services } from '../services';

const MAX_BACKUP_NAME = 300;

export function registerBackupHandlers({ journal, handle, host, swapJournal }: Services & JournalSwap): void {
  const place = { journal, folders: host.folders };

  async function state(): Promise<BackupState> {
    const records = backupRecords(journal);
    const folder = backupRoot(place);
    // Spread last, so a field found by the look-up would win over one of the same name before it.
    return { ...records, folder, ...(await lookForBackups(place, listBackups)) };
  }

  handle(IPC_CHANNELS.getBackupState, state);
  handle(IPC_CHANNELS.findLostJournal, () => findLostJournal(place));
  handle(IPC_CHANNELS.setBackupSettings, (settings) => {
    if (!isBackupSettings(settings)) throw new Error('Invalid backup settings');
    changeBackupSettings(place, settings);
    return state();
  });
  handle(IPC_CHANNELS.chooseBackupFolder, async () => {
    const folder = await host.dialogs.openFolder({
      title: 'Choose where to keep backups',
      defaultPath: backupRoot(place),
      canCreate: true,
    });
    // Cancelling gives null. The choice is just handed back: this handler does not call
    // changeBackupSettings.
    return folder === null ? null : folderMeant(folder);
  });
  handle(IPC_CHANNELS.backUpNow, async () => {
    // The state is read after the turn has ended, so the answer reflects the folder once the
    // attempt is over.
    const made = await inBackupTurn(() => tryBackup(() => backUp(place, 'manual')));
    return made.ok ? { ok: true, state: await state() } : { ok: false, message: made.message, state: await state() };
  });
  handle(IPC_CHANNELS.openBackupFolder, async () => {
    const folder = backupRoot(place);
    // With recursive, missing parents are made and an existing folder is no error, so the folder
    // can be opened before it holds a backup.
    await mkdir(folder, { recursive: true });
    await host.shell.openFolder(folder);
  });
  handle(IPC_CHANNELS.restoreBackup, async (name) => {
    if (!isText(name, MAX_BACKUP_NAME)) throw new Error('Invalid backup');
    try {
      await restore(place, name, swapJournal);
      return { ok: true, state: await state() };
    } catch (error) {
      // A BackupError already carries words for the trader; other errors get theirs from
      // backupFailed.
      const message = error instanceof BackupError ? error.message : backupFailed(error);
      return { ok: false, message, state: await state() };
    }
  });
}
