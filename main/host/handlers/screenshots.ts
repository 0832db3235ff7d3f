/*
 * Answers the page's requests about screenshots: arguments arrive untyped, are checked, and go on
 * to the store or the screenshot modules. Adding, browsing and pasting share one path: the owner
 * is looked up first, the pictures are obtained, and only then is the owner's record fetched for
 * keeping, provided the journal is still the same. Trouble with keeping a picture travels back as
 * text in problems next to the current list, while invalid arguments throw. Deleting, restoring
 * and purging go by screenshot id instead of by owner.
 */
import { existsSync } from 'node:fs';
import { IPC_CHANNELS } from '../../../bridge/channels';
import { keepingProblem } from '../../../shared/settings/media';
import {
  MAX_ADDED_FILES,
  MAX_CAPTION_LENGTH,
  MAX_SCREENSHOT_IDS,
  type Screenshot,
} from '../../../shared/trades/screenshots';
import { isTradeIdList } from '../../../shared/trades/trade';
import { isListOf, isText, isWholeNumber } from '../../../shared/values/checks';
import { exportScreenshots } from '../../screenshots/exportScreenshots';
import { importScreenshotFiles } from '../../screenshots/importScreenshotFiles';
import { keepScreenshot } from '../../screenshots/keepScreenshot';
import { SCREENSHOT_EXTENSIONS } from '../../screenshots/screenshotFiles';
import { defaultJournalShotFolder, importFolderShots, previewFolderShots } from '../../sierra/folderShots/folderShots';
import { sameJournal } from '../../store/journalState';
import {
  deletedScreenshots,
  deleteScreenshot,
  listScreenshots,
  purgeDeletedScreenshots,
  restoreDeletedScreenshots,
  type ScreenshotParent,
  sortByCaptureTime,
  updateCaption,
} from '../../store/screenshots';
import type { Services } from '../services';
import type { ScreenshotFiles } from './needs';
import { screenshotParent } from './screenshotParent';

/** The screenshots of trades and days, and the import of a folder of automatic ones. */
export function registerScreenshotHandlers(services: Services & ScreenshotFiles): void {
  const { journal, handle, host, deleteScreenshotFiles } = services;

  // An owner without a record gives an empty list, not an error.
  const listOf = (owner: unknown): Screenshot[] => {
    const parent = screenshotParent(journal, owner);
    return parent ? listScreenshots(journal, parent) : [];
  };
  /** Answers what gives the owner's record once a picture is there to be kept. */
  const ownerOf = (owner: unknown): (() => ScreenshotParent) => {
    // The result is dropped: a bad owner can fail here, before a dialog opens or the clipboard is
    // read.
    screenshotParent(journal, owner);
    // Taken before any waiting, so the check below compares with the journal of the moment the
    // request came in.
    const isSame = sameJournal(journal);
    return () => {
      // Its id may stand for another trade by now.
      if (!isSame()) throw new Error('Another journal has taken the place of this one');
      return screenshotParent(journal, owner, true);
    };
  };

  // Hands parent on uncalled, so the import decides when the owner is looked up. The list is read
  // after the import and so shows what was kept even when other files ended as problems.
  const addFiles = async (owner: unknown, parent: () => ScreenshotParent, paths: string[]) => {
    const problems = await importScreenshotFiles(journal, paths, parent);
    return { screenshots: listOf(owner), problems };
  };

  handle(IPC_CHANNELS.listScreenshots, listOf);

  handle(IPC_CHANNELS.addScreenshotFiles, (owner, paths) => {
    if (!isListOf(paths, (path) => isText(path), MAX_ADDED_FILES)) throw new Error('Invalid files');
    return addFiles(owner, ownerOf(owner), paths);
  });

  handle(IPC_CHANNELS.browseScreenshots, async (owner) => {
    // Must run before the dialog opens. If the journal is replaced while the dialog stands open,
    // parent() throws instead of giving the pictures to a trade that merely has the same id.
    const parent = ownerOf(owner);
    const paths = await host.dialogs.openFiles({
      title: 'Add screenshots',
      filters: [{ name: 'Images', extensions: SCREENSHOT_EXTENSIONS.map((extension) => extension.slice(1)) }],
      multiple: true,
    });
    // A closed dialog answers null, which the page can tell from a list that came back unchanged.
    return paths.length === 0 ? null : addFiles(owner, parent, paths);
  });

  handle(IPC_CHANNELS.pasteScreenshot, async (owner) => {
    const parent = ownerOf(owner);
    const image = await host.readClipboardImage();
    if (image === null) {
      const problem = 'The clipboard has no image. Take a screenshot (Win+Shift+S), then press Ctrl+V.';
      return { screenshots: listOf(owner), problems: [problem] };
    }
    try {
      await keepScreenshot(journal, image, {
        parent: parent(),
        moment: 'shot',
        extension: '.png',
        capturedAt: new Date().toISOString(),
      });
      return { screenshots: listOf(owner), problems: [] };
    } catch (error) {
      // Known failures come back as text; for others keepingProblem gives null, and the error is
      // thrown on.
      const problem = keepingProblem(error);
      if (problem === null) throw error;
      return { screenshots: listOf(owner), problems: [problem] };
    }
  });

  handle(IPC_CHANNELS.updateScreenshotCaption, (id, caption) => {
    if (!isText(caption, MAX_CAPTION_LENGTH)) throw new Error('Invalid caption');
    updateCaption(journal, checkedId(id), caption);
  });

  handle(IPC_CHANNELS.deleteScreenshot, (id) => deleteScreenshot(journal, checkedId(id)));
  handle(IPC_CHANNELS.listDeletedScreenshots, () => deletedScreenshots(journal));
  handle(IPC_CHANNELS.restoreScreenshots, (ids) => restoreDeletedScreenshots(journal, checkedIds(ids)));
  // The purge runs first and its result tells which files to delete, so a purge that throws leaves
  // the files alone.
  handle(IPC_CHANNELS.purgeScreenshots, (ids) =>
    deleteScreenshotFiles(purgeDeletedScreenshots(journal, checkedIds(ids))),
  );

  handle(IPC_CHANNELS.sortScreenshotsByTime, (owner) => {
    const parent = screenshotParent(journal, owner);
    if (parent) sortByCaptureTime(journal, parent);
    return listOf(owner);
  });

  handle(IPC_CHANNELS.exportScreenshots, async (tradeIds) => {
    if (!isTradeIdList(tradeIds)) throw new Error('Invalid export request');
    const folder = await host.dialogs.openFolder({
      title: 'Choose a folder for the screenshots',
      defaultPath: host.folders.downloads,
      canCreate: true,
    });
    if (!folder) return { status: 'cancelled' };
    try {
      // The export's own fields are spread last, so one of them named status or fileName would win
      // over those set here.
      return { status: 'saved', fileName: folder, ...(await exportScreenshots(journal, tradeIds, folder)) };
    } catch (error) {
      console.error('Screenshot export failed', error);
      const message = 'The screenshots could not be copied. Check the folder can be written to.';
      return { status: 'failed', message };
    }
  });

  handle(IPC_CHANNELS.chooseShotFolder, async () => {
    const folder = await host.dialogs.openFolder({
      title: 'Choose the folder with your screenshots',
      defaultPath: defaultJournalShotFolder() ?? undefined,
    });
    return folder ? previewFolderShots(journal, folder) : null;
  });

  handle(IPC_CHANNELS.importShotFolder, (folder) => {
    if (typeof folder !== 'string' || !existsSync(folder)) throw new Error('Invalid folder');
    return importFolderShots(journal, folder);
  });
}

/**
 * One bad id refuses the whole list, as map throws before the store is called. An empty array
 * passes.
 */
function checkedIds(ids: unknown): number[] {
  if (!Array.isArray(ids) || ids.length > MAX_SCREENSHOT_IDS) throw new Error('Invalid screenshots');
  return ids.map(checkedId);
}

function checkedId(id: unknown): number {
  if (!isWholeNumber(id)) throw new Error('Invalid screenshot');
  return id;
}
