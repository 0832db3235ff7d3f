/*
 * Lets the trader choose another journal's export, see what it would bring, point to the folder
 * with its pictures and import it. Choosing has to come first: only a path whose preview worked is
 * remembered, and the two later requests refuse others. Each later step gets the path from the
 * page again and reads the export anew.
 */
import { existsSync } from 'node:fs';
import { IPC_CHANNELS } from '../../../bridge/channels';
import { defaultJournalShotFolder } from '../../sierra/folderShots/folderShots';
import { JournalJsonError } from '../../sierra/journalJson/journalJsonFile';
import { importJournalJsonFile, previewJournalJson } from '../../sierra/journalJson/journalJsonImport';
import type { Services } from '../services';
import type { PriceMeasuring } from './needs';

/** Another journal's JSON export brought in. */
export function registerJournalJsonHandlers(services: Services & PriceMeasuring): void {
  const { journal, handle, host, measureTrades } = services;
  /** The files that the trader chose and saw a preview of; the page can have no others read. */
  const picked = new Set<unknown>();
  const checkedFile = (path: unknown): string => {
    if (typeof path !== 'string' || !picked.has(path)) throw new Error('Invalid file');
    return path;
  };

  handle(IPC_CHANNELS.chooseJournalJson, async () => {
    const [path] = await host.dialogs.openFiles({
      title: "Choose the other journal's JSON export",
      filters: [{ name: 'Journal export (*.json)', extensions: ['json'] }],
    });
    if (path === undefined) return { status: 'cancelled' };
    try {
      // The path is remembered only after this succeeds, so a file that can't be read or parsed
      // can't be imported later.
      const summary = previewJournalJson(journal, path, defaultJournalShotFolder());
      picked.add(path);
      return { status: 'ready', summary };
    } catch (error) {
      // These errors carry words meant for the trader. Others are logged, and the page gets a
      // general message.
      if (error instanceof JournalJsonError) return { status: 'failed', message: error.message };
      console.error('Reading the journal export failed', error);
      return { status: 'failed', message: "Couldn't read this file." };
    }
  });

  handle(IPC_CHANNELS.chooseJournalShotFolder, async (filePath) => {
    const path = checkedFile(filePath);
    const folder = await host.dialogs.openFolder({
      title: 'Choose the folder with its screenshots',
      defaultPath: defaultJournalShotFolder() ?? undefined,
    });
    // Null tells the page that the dialog was cancelled, otherwise it gets a new summary counted
    // with this folder.
    return folder ? previewJournalJson(journal, path, folder) : null;
  });

  handle(IPC_CHANNELS.importJournalJson, (filePath, folder) => {
    const path = checkedFile(filePath);
    // Null is allowed and means an import without a picture folder.
    if (folder !== null && (typeof folder !== 'string' || !existsSync(folder))) throw new Error('Invalid folder');
    return importJournalJsonFile(journal, path, folder, measureTrades);
  });
}
