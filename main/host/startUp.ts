import type { Page } from 'puppeteer-core';
import { encode } from '../../bridge/codec';
import { isOneOf, isRecord } from '../../shared/values/checks';
import { createDesktopHost, type DesktopHostOptions } from '../platform/desktopHost';
import { insist, isHeld } from '../platform/fileSteps';
import type { SystemFolders } from '../platform/host';
import { type CopyRequests, type SingleCopy, takeSingleCopy } from '../platform/singleCopy';
import { StartError } from '../platform/startError';
import { makeDataFolder, systemFolders } from '../platform/systemFolders';
import { WindowClosed } from '../platform/windowClosed';
import { deleteScreenshotFiles } from '../screenshots/deleteScreenshotFiles';
import { loadMediaFolder, screenshotsFolder } from '../screenshots/mediaFolder';
import { recomputeExcursions } from '../sierra/prices/excursionJob';
import { resetStudySync } from '../sierra/study/studySync';
import { restartAutoImport } from '../sierra/tradesLists/folderWatcher';
import { applyWindowSettings } from './applyWindowSettings';
import { appVersions } from './appVersions';
import { backUpBeforeChange } from './backups/backUpBeforeChange';
import { onceTrusted, trustJournal } from './backups/keptJournal';
import { createBridgeServer } from './bridgeServer';
import { logFolder, openLog, startLog } from './log';
import { createMainWindow } from './mainWindow';
import { onceSetUp } from './onceSetUp';
import { type OpenJournal, openJournal } from './openJournal';
import { programLife } from './programLife';
import { BACKGROUND_STEPS, type Program, START_UP_STEPS, STEPS_AFTER_SETUP, type Step } from './startUpSteps';

/** How long another program that has the journal locked may keep this one from ending. */
const TRUST_WITHIN_MS = 10_000;

type RunningKestrune = {
  /** The page in the window, for tests that drive it. */
  page: Page;
  /** Resolves when the window is gone and the journal is closed. */
  closed: Promise<void>;
  /** Closes the window as its close button does, but waits for no backup. */
  close(): Promise<void>;
};

/**
 * Starts the program. Null when another copy runs on the same data folder, which then comes to the front, and when the
 * trader has closed the window before it showed the page.
 */
export async function startKestrune(options: DesktopHostOptions = {}): Promise<RunningKestrune | null> {
  const { data } = systemFolders(options.dataFolder);
  // Before anything else can fail: the trader is referred to the log.
  openDataFolder(data);
  const host = createDesktopHost(options);
  const life = programLife(host);
  const copy = await takeDataFolder(data, life);
  if (copy === null) return null;

  startLog(appVersions(host));
  loadMediaFolder(data);
  const { journal, swap, close: closeJournal } = openOrRelease(host.folders, copy);

  const bridge = createBridgeServer();
  const program: Program = {
    journal,
    handle: bridge.handle,
    receive: bridge.receive,
    host,
    send: (channel, value) => host.push(channel, encode(value)),
    appVersions: () => appVersions(host),
    updateClient: host.updateClient,
    measureTrades: (ids) => void recomputeExcursions(journal, ids),
    deleteScreenshotFiles: (names) => deleteScreenshotFiles(screenshotsFolder(), names),
    backUpBeforeChange: (change) => backUpBeforeChange({ journal, folders: host.folders }, change),
    swapJournal: (finish) =>
      host.reloadWindow(() => {
        try {
          finish();
          if (!swap()) return;
          restartAutoImport(journal);
          resetStudySync();
        } catch (error) {
          console.error('Restoring the backup failed', error);
        }
      }),
  };
  const stops: unknown[] = [];
  const start = (steps: readonly Step[]) => {
    for (const step of steps) stops.push(tryService('Starting', () => step(program)));
  };
  start(START_UP_STEPS);

  /** Null when the trader closes it before it shows the page. */
  const openWindow = () =>
    createMainWindow(host, bridge).catch((error) => {
      if (error instanceof WindowClosed) return null;
      throw error;
    });
  const end = () => {
    for (const stop of stops) if (typeof stop === 'function') tryService('Stopping', () => stop());
    closeJournal();
    copy.release();
  };

  try {
    await applyWindowSettings(journal, host).catch((error) => console.error('Starting a service failed', error));
    const opening = openWindow();
    // The page first asks for all trades: they are ready by the time that the browser has started.
    setImmediate(() => bridge.answerAhead('listTrades', ''));
    const window = await opening;
    if (window === null) {
      end();
      return null;
    }
    void onceTrusted(journal, () => {
      start(BACKGROUND_STEPS);
      void onceSetUp(journal, () => start(STEPS_AFTER_SETUP));
    });
    // Otherwise the next start would take the one before the upgrade back.
    stops.push(() => insist(() => trustJournal(journal), TRUST_WITHIN_MS));
    // A page that closes still saves the note being typed, so the journal is closed last.
    const closed = life.over(window, openWindow).finally(end);
    return { page: window.page, closed, close: () => life.end().then(() => closed) };
  } catch (error) {
    end();
    throw error;
  }
}

/** The trader reads why the journal can't be opened, and may start the program again before this one has ended. */
function openOrRelease(folders: SystemFolders, copy: SingleCopy): OpenJournal {
  try {
    return openJournal(folders);
  } catch (error) {
    copy.release();
    throw error;
  }
}

/**
 * Parts of a damaged journal can't be read; the window opens all the same, since a backup is restored there. And the
 * journal is closed whatever a service meets while it stops.
 */
function tryService(step: 'Starting' | 'Stopping', work: () => unknown): unknown {
  try {
    return work();
  } catch (error) {
    console.error(`${step} a service failed`, error);
    return null;
  }
}

/** Makes the data folder and opens the log in it. */
function openDataFolder(folder: string): void {
  try {
    makeDataFolder(folder);
    openLog(folder);
  } catch (cause) {
    throw unwritable(folder, cause);
  }
}

/** Makes the data folder this copy's own. */
async function takeDataFolder(folder: string, requests: CopyRequests): Promise<SingleCopy | null> {
  try {
    return await takeSingleCopy(folder, requests);
  } catch (cause) {
    if (isHeld(cause)) throw unwritable(folder, cause);
    if (isRecord(cause) && isOneOf(cause.code, DRIVER_MISSING)) throw incomplete(folder, cause);
    throw cause;
  }
}

/** What Node says when it can't load the database's driver, the one part of the program that scanners take for a virus. */
const DRIVER_MISSING = ['MODULE_NOT_FOUND', 'ERR_DLOPEN_FAILED'];

function incomplete(folder: string, cause: unknown): StartError {
  const advice = 'Allow Kestrune in your virus scanner, then install it again. Your journal stays as it is.';
  return new StartError(
    `A part of Kestrune is missing or blocked, probably by a virus scanner. ${advice} The log is in ${logFolder(folder)}.`,
    { cause },
  );
}

function unwritable(folder: string, cause: unknown): StartError {
  return new StartError(`Kestrune can't write to its data folder ${folder}.`, { cause });
}
