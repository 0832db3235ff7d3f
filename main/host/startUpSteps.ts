import { IPC_CHANNELS } from '../../bridge/channels';
import { renameLegacyScreenshots } from '../screenshots/renameLegacyScreenshots';
import { serveScreenshots } from '../screenshots/serveScreenshots';
import { setExcursionNotifier, startPostExitChecks, stopExcursionJob } from '../sierra/prices/excursionJob';
import { listDisplays } from '../sierra/study/displays';
import { startStudySync } from '../sierra/study/studySync';
import { startAutoImport } from '../sierra/tradesLists/folderWatcher';
import type { AfterImport } from '../sierra/tradesLists/importTradesList';
import type { Journal } from '../store/database';
import { setFullDriveNotifier } from '../store/fullDrive';
import { startRetention } from '../store/retention';
import type { VersionSource } from './appVersions';
import { startDailyBackups } from './backups/dailyBackups';
import type { JournalSwap } from './backups/restore';
import type { Receive } from './bridgeServer';
import { registerAccountHandlers } from './handlers/accounts';
import { registerBackupHandlers } from './handlers/backups';
import { registerCommissionHandlers } from './handlers/commissions';
import { registerExcursionHandlers } from './handlers/excursions';
import { registerExportHandlers } from './handlers/exports';
import { registerHelpHandlers } from './handlers/help';
import { registerImportHandlers } from './handlers/imports';
import { registerJournalJsonHandlers } from './handlers/journalJson';
import { registerMediaHandlers } from './handlers/media';
import type { PriceMeasuring, SafetyBackups, ScreenshotFiles } from './handlers/needs';
import { registerScreenshotHandlers } from './handlers/screenshots';
import { registerSessionHandlers } from './handlers/sessions';
import { registerSettingHandlers } from './handlers/settings';
import { registerStudyHandlers } from './handlers/study';
import { registerTagHandlers } from './handlers/tags';
import { registerTradeListHandlers } from './handlers/tradeList';
import { registerTradeHandlers } from './handlers/trades';
import { registerWindowHandlers } from './handlers/window';
import type { Services } from './services';
import { registerUpdates, type Updates } from './updates';

export type Program = Services &
  PriceMeasuring &
  ScreenshotFiles &
  SafetyBackups &
  JournalSwap &
  VersionSource &
  Updates & { receive: Receive };

/** What answers the page, a family for each subject. */
const HANDLER_FAMILIES: readonly ((program: Program) => void)[] = [
  registerTradeListHandlers,
  registerTradeHandlers,
  registerTagHandlers,
  registerSessionHandlers,
  registerAccountHandlers,
  registerSettingHandlers,
  registerCommissionHandlers,
  registerImportHandlers,
  registerExcursionHandlers,
  registerStudyHandlers,
  registerScreenshotHandlers,
  registerMediaHandlers,
  registerJournalJsonHandlers,
  registerBackupHandlers,
  registerExportHandlers,
  registerHelpHandlers,
  registerWindowHandlers,
];

/** When a step gives back a function, that one stops it again: it is called when the window is gone. */
export type Step = (program: Program) => unknown;

/** What the window needs before it opens. */
export const START_UP_STEPS: readonly Step[] = [
  ...HANDLER_FAMILIES,
  ({ host }) => serveScreenshots(host),
  registerUpdates,
  ({ send }) => setExcursionNotifier((job) => send(IPC_CHANNELS.excursionJob, job)),
  ({ journal, send }) => setFullDriveNotifier(journal, (isFull) => send(IPC_CHANNELS.driveFull, isFull)),
];

/**
 * What works by itself once a window has opened, in the order in which it starts. Before that an upgraded journal may be
 * taken back as it was, and would know nothing of a picture whose original has gone meanwhile.
 */
export const BACKGROUND_STEPS: readonly Step[] = [
  ({ journal }) => startRenaming(journal),
  ({ journal, deleteScreenshotFiles }) => startRetention(journal, deleteScreenshotFiles),
  (program) =>
    startAutoImport(
      program.journal,
      (result) => program.send(IPC_CHANNELS.autoImported, result),
      (waiting) => program.send(IPC_CHANNELS.autoImportWaiting, waiting),
      afterImport(program),
    ),
  ({ journal }) => startPostExitChecks(journal),
  () => stopExcursionJob,
];

/**
 * What waits besides until the journal is set up. Where another was lost, the setup first offers its backup: these would
 * fill the new journal, or keep the restore waiting, within seconds.
 */
export const STEPS_AFTER_SETUP: readonly Step[] = [
  ({ journal, host }) => startDailyBackups({ journal, folders: host.folders }),
  (program) =>
    startStudySync(program.journal, {
      pushResult: (result) => program.send(IPC_CHANNELS.autoImported, result),
      pushShots: (count) => program.send(IPC_CHANNELS.shotsAttached, count),
      afterImport: afterImport(program),
      listDisplays: () => listDisplays(program.host),
    }),
];

function startRenaming(journal: Journal): () => void {
  let isStopped = false;
  renameLegacyScreenshots(journal, () => isStopped).catch((error) => {
    console.error('Renaming screenshots failed', error);
  });
  return () => {
    isStopped = true;
  };
}

function afterImport({ send, measureTrades, deleteScreenshotFiles }: Program): AfterImport {
  return {
    freeFiles: (names) => void deleteScreenshotFiles(names),
    onAdded: measureTrades,
    onChanged: () => send(IPC_CHANNELS.tradesChanged, null),
  };
}
