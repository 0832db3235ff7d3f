import { IPC_CHANNELS } from '../../../bridge/channels';
import { folderForPictures } from '../../screenshots/mediaFolder';
import { mediaState, removeUnattached } from '../../screenshots/mediaState';
import { MEDIA_FOLDER_NAME, moveMediaFolder } from '../../screenshots/moveMediaFolder';
import { askFolder } from '../askPaths';
import type { Services } from '../services';
import type { SafetyBackups } from './needs';

/** Where the screenshot files are kept. */
export function registerMediaHandlers(services: Services & SafetyBackups): void {
  const { journal, handle, host, backUpBeforeChange } = services;

  handle(IPC_CHANNELS.getMediaState, () => mediaState(journal));

  handle(IPC_CHANNELS.chooseMediaFolder, async () => {
    const place = await askFolder(host, {
      title: `Choose where to keep screenshots (a "${MEDIA_FOLDER_NAME}" folder is made there)`,
      defaultPath: host.folders.home,
      canCreate: true,
    });
    return place === null ? null : moveMediaFolder(journal, place, backUpBeforeChange);
  });

  handle(IPC_CHANNELS.useDefaultMediaFolder, () => moveMediaFolder(journal, null, backUpBeforeChange));

  handle(IPC_CHANNELS.openMediaFolder, () => host.shell.openFolder(folderForPictures()));

  handle(IPC_CHANNELS.removeUnattachedScreenshots, async () => {
    const removed = await removeUnattached(journal);
    return { ...removed, state: mediaState(journal) };
  });
}
