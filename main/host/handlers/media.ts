/*
 * Answers the page's requests about the folder that holds the screenshots: its state, moving it,
 * opening it and clearing out pictures that nothing uses. Both ways of moving go through
 * `moveMediaFolder`, which is handed the means to make a safety backup first. Clearing out takes
 * its turn with the backups instead.
 */
import { IPC_CHANNELS } from '../../../bridge/channels';
import { folderForPictures, screenshotsFolder } from '../../screenshots/mediaFolder';
import { mediaState, removeUnattached } from '../../screenshots/mediaState';
import { MEDIA_FOLDER_NAME, moveMediaFolder } from '../../screenshots/moveMediaFolder';
import { askFolder } from '../askPaths';
import { isInBackup } from '../backups/backupFolder';
import { inBackupTurn } from '../backups/backupTurn';
import type { Services } from '../services';
import type { SafetyBackups } from './needs';

/** Where the screenshot files are kept. */
export function registerMediaHandlers(services: Services & SafetyBackups): void {
  const { journal, handle, host, backUpBeforeChange } = services;

  handle(IPC_CHANNELS.getMediaState, () => mediaState(journal));

  handle(IPC_CHANNELS.getScreenshotsFolder, screenshotsFolder);

  handle(IPC_CHANNELS.chooseMediaFolder, async () => {
    const place = await askFolder(host, {
      title: `Choose where to keep screenshots (a "${MEDIA_FOLDER_NAME}" folder is made there)`,
      defaultPath: host.folders.home,
      canCreate: true,
    });
    // A cancelled dialog changes nothing, and the page can tell it from a refusal, which comes
    // with a message.
    if (place === null) return null;
    // It goes with the backup, when that is old enough.
    if (await isInBackup(place)) return { ok: false, message: 'Choose a place outside your backups.' };
    return moveMediaFolder(journal, place, backUpBeforeChange);
  });

  // Null in place of a folder stands for the default one.
  handle(IPC_CHANNELS.useDefaultMediaFolder, () => moveMediaFolder(journal, null, backUpBeforeChange));

  handle(IPC_CHANNELS.openMediaFolder, () => host.shell.openFolder(folderForPictures()));

  handle(IPC_CHANNELS.removeUnattachedScreenshots, async () => {
    // A restore brings pictures before the journal that names them.
    const removed = await inBackupTurn(() => removeUnattached(journal));
    // The state is read after the removal, so the page gets the new figures in the same answer.
    return { ...removed, state: await mediaState(journal) };
  });
}
