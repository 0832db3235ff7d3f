import { stat } from 'node:fs/promises';
import { basename } from 'node:path';
import { type AutoImportResult, type PendingImport, watchedFolders } from '../../../shared/settings/autoImport';
import { compareText } from '../../../shared/values/compareText';
import type { Journal } from '../../store/database';
import { getAutoImport, getSkippedLists, setSkippedLists } from '../../store/settings';
import { fileFingerprints } from '../files/fileFingerprints';
import { inTurn } from '../files/inTurn';
import { isFileError, isNotFound, loadTextFile, loadTextStart } from '../files/readTextFile';
import { type ImportReports, importReports } from './importReports';
import { type AfterImport, countNewTrades, FINISHED_MS, importSierraFile, parseTradesList } from './importTradesList';
import { SierraImportError } from './sierraImportError';
import { looksLikeTradesList, type ParsedTradesList } from './tradesList';

const POLL_MS = 1000;
/** A file that hasn't changed for this long may be completely written. */
const SETTLE_MS = 1500;

/** A changed file that wasn't taken yet. Its times don't follow the PC's clock, which may be set back. */
type WaitingFile = {
  changedAt: number;
  /** When it is looked at next. */
  due: number;
  /** The trader was asked about it and wants it. */
  isWanted: boolean;
};

type WatchedFolder = {
  path: string;
  /** The files of its last listing with their fingerprints. */
  files: ReadonlyMap<string, string>;
  unsettled: Map<string, WaitingFile>;
  /** The look at it that is under way; a folder may take long to answer. */
  look?: Promise<void>;
};

type HeldFile = PendingImport & { fingerprint: string };

type Watch = {
  reports: ImportReports;
  pushWaiting(waiting: PendingImport[]): void;
  afterImport: AfterImport;
  folders: WatchedFolder[];
  timer?: NodeJS.Timeout;
  held: Map<string, HeldFile>;
  /** The fingerprints of lists that the trader didn't want. */
  skipped: Map<string, string>;
};

let watch = newWatch(
  () => {},
  () => {},
  { freeFiles: () => {}, onAdded: () => {} },
);

function newWatch(
  pushResult: (result: AutoImportResult) => void,
  pushWaiting: Watch['pushWaiting'],
  afterImport: AfterImport,
): Watch {
  const reports = importReports(pushResult);
  return { reports, pushWaiting, afterImport, folders: [], held: new Map(), skipped: new Map() };
}

/** Watches the folders of the "autoImport" setting from now on; answers the function that stops it at quit. */
export function startAutoImport(
  journal: Journal,
  pushResult: (result: AutoImportResult) => void,
  pushWaiting: Watch['pushWaiting'],
  afterImport: AfterImport,
): () => void {
  clearInterval(watch.timer);
  const started = newWatch(pushResult, pushWaiting, afterImport);
  watch = started;
  applyAutoImport(journal);
  return () => {
    clearInterval(started.timer);
    started.folders = [];
  };
}

/** Starts over when the folders to watch have changed; call it after every change of the setting. */
export function applyAutoImport(journal: Journal): void {
  const { folders } = watch;
  const wanted = foldersToWatch(journal);
  const isSame = wanted.length === folders.length && wanted.every((path, index) => path === folders[index]?.path);
  if (!isSame) restartAutoImport(journal);
}

/** Looks at every file anew; for another journal, which may name other folders and lack trades taken from them. */
export function restartAutoImport(journal: Journal): void {
  clearInterval(watch.timer);
  watch.folders = foldersToWatch(journal).map((path) => ({ path, files: new Map(), unsettled: new Map() }));
  watch.skipped = new Map(getSkippedLists(journal));
  if (watch.held.size > 0) {
    watch.held.clear();
    watch.pushWaiting([]);
  }
  if (watch.folders.length === 0) return;
  const { folders } = watch;
  watch.timer = setInterval(() => folders.forEach((folder) => void lookAt(journal, folder)), POLL_MS);
  // Files that are there already are as good as settled: the first timed poll takes them.
  for (const folder of folders) void lookAt(journal, folder, SETTLE_MS);
}

function foldersToWatch(journal: Journal): string[] {
  const settings = getAutoImport(journal);
  return settings.enabled ? watchedFolders(settings) : [];
}

/** The files that wait for the trader's answer, oldest first. */
export function pendingImports(): PendingImport[] {
  return [...watch.held.values()]
    .map(({ fingerprint: _, ...file }) => file)
    .sort((a, b) => compareText(a.modifiedAt, b.modifiedAt));
}

/** Releases the files that the trader was asked about and imports the chosen ones. */
export async function answerPendingImports(
  journal: Journal,
  chosen: readonly string[],
  asked: readonly string[],
): Promise<void> {
  const { held, skipped } = watch;
  const toLookAt = new Set<WatchedFolder>();
  for (const path of asked) {
    const file = held.get(path);
    if (!file) continue;
    held.delete(path);
    const folder = watch.folders.find(({ files }) => files.has(path));
    if (!chosen.includes(path)) {
      // Again at the end, which is kept longest.
      skipped.delete(path);
      skipped.set(path, file.fingerprint);
    } else if (folder) {
      // It was held when it was finished; one that has changed since waits for its turn.
      const finished = { changedAt: performance.now() - FINISHED_MS, due: 0 };
      folder.unsettled.set(path, { ...(folder.unsettled.get(path) ?? finished), isWanted: true });
      toLookAt.add(folder);
    }
  }
  if (chosen.length < asked.length) setSkippedLists(journal, [...skipped]);
  watch.pushWaiting(pendingImports());
  for (const folder of toLookAt) {
    await folder.look;
    await lookAt(journal, folder);
  }
}

export function lastAutoImport(): AutoImportResult | null {
  return watch.reports.last();
}

/** Looks for new files and takes those that are due, unless the last look still waits for the folder. */
function lookAt(journal: Journal, folder: WatchedFolder, age = 0): Promise<void> {
  folder.look ??= inTurn(folder.path, async () => {
    await noteChanges(folder, age);
    for (const [path, file] of folder.unsettled) {
      if (isWatched(folder) && file.due <= performance.now()) await takeFile(journal, folder, path, file);
    }
  }).finally(() => {
    folder.look = undefined;
  });
  return folder.look;
}

/** False once the watch has been stopped or started over while the folder took its time. */
function isWatched(folder: WatchedFolder): boolean {
  return watch.folders.includes(folder);
}

/** `age` is how long the files have been as they are, as far as anybody knows. */
async function noteChanges(folder: WatchedFolder, age: number): Promise<void> {
  const { path: folderPath, files: before, unsettled } = folder;
  const missing = `Can't find the folder ${folderPath}. Choose the folder in Settings → Sierra Chart → Import.`;
  try {
    folder.files = await fileFingerprints(folderPath, (name) => name.toLowerCase().endsWith('.txt'));
  } catch {
    if (isWatched(folder)) watch.reports.failed(missing);
    return;
  }
  if (!isWatched(folder)) return;
  watch.reports.returned(folderPath, missing);
  const changedAt = performance.now() - age;
  for (const [path, fingerprint] of folder.files) {
    if (before.get(path) === fingerprint || watch.skipped.get(path) === fingerprint) continue;
    unsettled.set(path, { changedAt, due: changedAt + SETTLE_MS, isWanted: unsettled.get(path)?.isWanted ?? false });
  }
}

/** Imports the file or asks the trader about it. One that is locked or still being written is looked at again. */
async function takeFile(journal: Journal, folder: WatchedFolder, path: string, file: WaitingFile): Promise<void> {
  const { unsettled } = folder;
  const isFinished = performance.now() - file.changedAt >= FINISHED_MS;
  try {
    const start = await loadTextStart(path);
    if (looksLikeTradesList(start)) {
      // Half a header lacks columns.
      const text = isFinished || start.includes('\n') ? await loadTextFile(path) : null;
      const { mtime } = await stat(path);
      // The trader may have answered about the file meanwhile.
      if (!isWatched(folder) || unsettled.get(path) !== file) return;
      const list = text === null ? null : parseTradesList(journal, text, isFinished);
      if (list === null || (list.isCutOff && !isFinished)) {
        file.due = file.changedAt + FINISHED_MS;
        return;
      }
      if (file.isWanted || !getAutoImport(journal).confirm) importList(journal, path, list);
      else holdList(journal, folder, path, mtime, list);
    }
    unsettled.delete(path);
  } catch (error) {
    if (!isWatched(folder)) return;
    if (isNotFound(error)) {
      unsettled.delete(path);
    } else if (error instanceof SierraImportError) {
      unsettled.delete(path);
      watch.reports.failed(`${basename(path)}: ${error.message}`);
    } else if (isFileError(error)) {
      if (isFinished) watch.reports.failed(`${basename(path)} can't be read. Another program may have it open.`);
    } else {
      file.due = performance.now() + FINISHED_MS;
      console.error('Auto-import failed', error);
      watch.reports.failed('Something went wrong while importing automatically. No trades were changed.');
    }
  }
}

/** Asks the trader about a file that brings new trades. */
function holdList(journal: Journal, folder: WatchedFolder, path: string, modified: Date, list: ParsedTradesList): void {
  const newTrades = countNewTrades(journal, list);
  if (newTrades > 0) {
    const fingerprint = folder.files.get(path) ?? '';
    const modifiedAt = modified.toISOString();
    watch.held.set(path, { path, fileName: basename(path), modifiedAt, newTrades, fingerprint });
  } else if (!watch.held.delete(path)) {
    return;
  }
  watch.pushWaiting(pendingImports());
}

function importList(journal: Journal, path: string, list: ParsedTradesList): void {
  const at = new Date().toISOString();
  const { fileName, added } = importSierraFile(journal, path, watch.afterImport, list);
  watch.reports.imported({ ok: true, at, fileName, added, leftOut: list.damagedSkipped });
}
