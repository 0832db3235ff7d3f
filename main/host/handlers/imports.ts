/*
 * Answers the page's requests to import a Trades list and to change the folders that are watched
 * for new ones. The setting has one main folder, which may be null, and a list of extra ones.
 * Changes to the folders go through changeFolders, which stores the changed setting, applies it to
 * the folder watcher and answers with the new state. An import by hand that succeeds takes the
 * same path, to make the file's folder the main one.
 */
import { dirname } from 'node:path';
import { IPC_CHANNELS } from '../../../bridge/channels';
import type { Operations } from '../../../bridge/operations';
import {
  type AutoImportSettings,
  type AutoImportState,
  isPathList,
  MAX_EXTRA_IMPORT_FOLDERS,
  watchedFolders,
} from '../../../shared/settings/autoImport';
import { whenFree } from '../../platform/fileSteps';
import {
  answerPendingImports,
  applyAutoImport,
  lastAutoImport,
  pendingImports,
} from '../../sierra/tradesLists/folderWatcher';
import { type AfterImport, importSierraFile } from '../../sierra/tradesLists/importTradesList';
import { SierraImportError } from '../../sierra/tradesLists/sierraImportError';
import type { Journal } from '../../store/database';
import { tellFullDrive } from '../../store/fullDrive';
import { getAutoImport, setAutoImport } from '../../store/settings';
import { askFolder } from '../askPaths';
import type { Services } from '../services';
import type { PriceMeasuring, ScreenshotFiles } from './needs';
import { openKnownFolder } from './openKnownFolder';

/** Importing Trades lists: by hand, and from the folders that Sierra Chart saves them to. */
export function registerImportHandlers(services: Services & PriceMeasuring & ScreenshotFiles): void {
  const { journal, handle, host } = services;
  const afterImport: AfterImport = {
    onAdded: services.measureTrades,
    // The page loads the journal anew after every import that it asked for.
    onChanged() {},
    // Not awaited: the import doesn't wait for the files to be gone.
    freeFiles: (names) => void services.deleteScreenshotFiles(names),
  };
  const state = (): AutoImportState => ({ settings: getAutoImport(journal), last: lastAutoImport() });
  /** Works on the setting as it is now: a dialog may have been open for a while. */
  const changeFolders = (change: (settings: AutoImportSettings) => Partial<AutoImportSettings>) => {
    const settings = getAutoImport(journal);
    setAutoImport(journal, { ...settings, ...change(settings) });
    // Has to come after the storing: it is given just the journal, so it can't know of a setting
    // that isn't stored yet.
    applyAutoImport(journal);
    return state();
  };

  handle(IPC_CHANNELS.importSierraTradesList, async (): Promise<ImportOutcome> => {
    const [path] = await host.dialogs.openFiles({
      title: 'Import Sierra Chart Trades list',
      filters: [{ name: 'Sierra Chart Trades list (*.txt)', extensions: ['txt'] }],
    });
    if (path === undefined) return { status: 'cancelled' };
    const outcome = await importChosenFile(journal, path, afterImport);
    // After a failure the folders stay as they are, since the file may not have been a Trades list
    // at all.
    if (outcome.status === 'imported') changeFolders((settings) => withMainFolder(settings, dirname(path)));
    return outcome;
  });

  handle(IPC_CHANNELS.getAutoImport, state);

  handle(IPC_CHANNELS.setAutoImportEnabled, (enabled) => {
    if (typeof enabled !== 'boolean') throw new Error('Invalid setting');
    return changeFolders(() => ({ enabled }));
  });

  handle(IPC_CHANNELS.setAutoImportConfirm, (confirm) => {
    if (typeof confirm !== 'boolean') throw new Error('Invalid setting');
    setAutoImport(journal, { ...getAutoImport(journal), confirm });
    return state();
  });

  handle(IPC_CHANNELS.chooseAutoImportFolder, async () => {
    const folder = await host.dialogs.openFolder({
      title: 'Choose the folder Sierra Chart exports Trades lists to',
      defaultPath: getAutoImport(journal).folder ?? undefined,
    });
    if (folder === null) return null;
    // The former main folder is dropped here, not kept as an extra one. With /a as main and /new
    // and /b as extras, choosing /new leaves /new and /b.
    return changeFolders(({ extraFolders }) => ({ folder, extraFolders: without(extraFolders, folder) }));
  });

  handle(IPC_CHANNELS.addAutoImportFolder, async () => {
    const folder = await askFolder(host, {
      title: 'Choose another folder Sierra Chart exports Trades lists to',
    });
    if (folder === null) return null;
    return changeFolders((settings) => {
      const { extraFolders } = settings;
      // A folder that is watched already, or one beyond the limit, changes nothing; the page gets
      // the same state back, with no error.
      const fits = !watchedFolders(settings).includes(folder) && extraFolders.length < MAX_EXTRA_IMPORT_FOLDERS;
      return fits ? { extraFolders: [...extraFolders, folder] } : {};
    });
  });

  handle(IPC_CHANNELS.removeAutoImportFolder, (folder) => {
    if (typeof folder !== 'string') throw new Error('Invalid folder');
    return changeFolders((settings) => {
      // Covers an extra folder, and a main one that is listed as an extra too: /a with extras /a
      // and /b becomes /a with /b. An unknown folder changes nothing.
      if (folder !== settings.folder || settings.extraFolders.includes(folder)) {
        return { extraFolders: without(settings.extraFolders, folder) };
      }
      // The first extra folder moves up: /a with /b and /c becomes /b with /c. Without extras the
      // main one becomes null.
      const [next = null, ...extraFolders] = settings.extraFolders;
      return { folder: next, extraFolders };
    });
  });

  handle(IPC_CHANNELS.showAutoImportFolder, (folder) =>
    openKnownFolder(host, watchedFolders(getAutoImport(journal)), folder),
  );

  handle(IPC_CHANNELS.getPendingImports, pendingImports);

  handle(IPC_CHANNELS.answerPendingImports, (chosen, asked) => {
    if (!isPathList(chosen) || !isPathList(asked)) throw new Error('Invalid answer');
    return answerPendingImports(journal, chosen, asked);
  });
}

/** The folder becomes the main one. The former stays watched: lists that are still saved there must not be missed. */
function withMainFolder(settings: AutoImportSettings, folder: string): Partial<AutoImportSettings> {
  // Taking the new folder out of the main and extra ones together keeps it from being listed twice
  // if it was watched before.
  const extraFolders = without(watchedFolders(settings), folder);
  // Beyond the limit nothing changes, so no watched folder is pushed out. With a full list, a
  // folder that is one of the extras still fits, as the former main one takes its place.
  return extraFolders.length > MAX_EXTRA_IMPORT_FOLDERS ? {} : { folder, extraFolders };
}

function without(folders: readonly string[], folder: string): string[] {
  return folders.filter((other) => other !== folder);
}

/** How long a file may be locked; Sierra Chart can still have it open. */
const LOCKED_MS = 5000;

type ImportOutcome = ReturnType<Operations['importSierraTradesList']>;

async function importChosenFile(journal: Journal, path: string, afterImport: AfterImport): Promise<ImportOutcome> {
  try {
    // The await has to stay inside the try; without it a failed import would pass the catch by.
    return {
      status: 'imported',
      summary: await whenFree(() => importSierraFile(journal, path, afterImport), LOCKED_MS),
    };
  } catch (error) {
    // These messages go to the page as they are; other errors are logged and answered in general
    // words.
    if (error instanceof SierraImportError) return { status: 'failed', message: error.message };
    console.error('Import failed', error);
    // A full drive is told to its own notifier as well; the answer stays the general failure.
    tellFullDrive(error);
    return { status: 'failed', message: 'Something went wrong while importing. No trades were changed.' };
  }
}
