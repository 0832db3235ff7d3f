import { basename } from 'node:path';
import {
  type AutoImportResult,
  importedText,
  isImportNews,
  type PendingImport,
  watchedFolders,
} from '../../../shared/settings/autoImport';
import { quietPage } from '../../platform/quietPage';
import type { Journal } from '../../store/database';
import { tellFullDriveOnce } from '../../store/fullDrive';
import { forgetListsOutside, isToldUnreadable, readKnownLists, rememberList } from '../../store/knownLists';
import { getAutoImport } from '../../store/settings';
import { inTransaction } from '../../store/transaction';
import { fileFingerprints } from '../files/fileFingerprints';
import { inTurn } from '../files/inTurn';
import { isFileError, isNotFound } from '../files/readTextFile';
import { logFailure } from '../study/repeatedFailures';
import { type HeldLists, heldLists } from './heldLists';
import { failureTexts, type ImportReports, type ImportRun, importReports, type UnreadableList } from './importReports';
import { type AfterImport, FINISHED_MS, parseTradesList } from './importTradesList';
import { loadTradesList } from './loadTradesList';
import { SierraImportError } from './sierraImportError';
import { takeList } from './takeList';

const POLL_MS = 1000;
/** A file that hasn't changed for this long may be completely written. */
const SETTLE_MS = 1500;
/** How long a run of files gives way to the page, be they hundreds. */
const GIVE_WAY_MS = 10_000;
/** Another folder than the main one may be long out of use. */
const ADVICE = { main: 'Choose the folder in', extra: 'If you no longer use it, take it off the list in' };
const FAILED = 'Something went wrong while importing automatically. No trades were changed.';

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
  files: Map<string, string>;
  unsettled: Map<string, WaitingFile>;
  /** What is wrong with its lists that can't be read, as they were then. */
  unreadable: Map<string, UnreadableList>;
  /** What is under way there; a folder may take long to answer. */
  work?: Promise<void>;
};

type Watch = {
  reports: ImportReports;
  pushWaiting(waiting: PendingImport[]): void;
  afterImport: AfterImport;
  folders: WatchedFolder[];
  timer?: NodeJS.Timeout;
  held: HeldLists;
  /** The held files as the page was told of them last. */
  waiting: PendingImport[];
};

let watch = newWatch(
  () => {},
  () => {},
  { freeFiles() {}, onAdded() {}, onChanged() {} },
);

function newWatch(
  pushResult: (result: AutoImportResult) => void,
  pushWaiting: Watch['pushWaiting'],
  afterImport: AfterImport,
): Watch {
  return { reports: importReports(pushResult), pushWaiting, afterImport, folders: [], held: heldLists(), waiting: [] };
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

/**
 * Starts over when the folders to watch have changed, or when lists wait for an answer: a list imported by hand may have
 * brought their trades. Call it after every change of the setting and every such import.
 */
export function applyAutoImport(journal: Journal): void {
  const chosen = watchedFolders(getAutoImport(journal));
  forgetListsOutside(journal, chosen);
  const { folders, reports } = watch;
  reports.keepLastOf(chosen);
  const wanted = foldersToWatch(journal);
  const isSame = wanted.length === folders.length && wanted.every((path, index) => path === folders[index]?.path);
  if (!isSame || watch.waiting.length > 0) restartAutoImport(journal);
}

/** Looks at every file that the journal doesn't know; another journal may name other folders and lack their trades. */
export function restartAutoImport(journal: Journal): void {
  clearInterval(watch.timer);
  const paths = foldersToWatch(journal);
  watch.reports.watching(paths);
  watch.folders = paths.map((path) => ({
    path,
    files: new Map(),
    unsettled: new Map(),
    unreadable: new Map(),
  }));
  watch.held = heldLists();
  if (watch.waiting.length > 0) tellWaiting();
  if (watch.folders.length === 0) return;
  const { folders } = watch;
  watch.timer = setInterval(() => folders.forEach((folder) => void lookAt(journal, folder)), POLL_MS);
  // Files that are there already are as good as settled: the first timed poll takes them.
  for (const folder of folders) {
    void workOn(folder, async () => {
      // At the program's start nobody would read yet that a folder is missing.
      await quietPage();
      await noteChanges(journal, folder, SETTLE_MS);
    });
  }
}

function foldersToWatch(journal: Journal): string[] {
  const settings = getAutoImport(journal);
  return settings.enabled ? watchedFolders(settings) : [];
}

/** The files that wait for the trader's answer, oldest first. */
export function pendingImports(): PendingImport[] {
  return watch.waiting;
}

function tellWaiting(): void {
  watch.waiting = watch.held.pending();
  watch.pushWaiting(watch.waiting);
}

/** Releases the files that the trader was asked about and imports the chosen ones. */
export async function answerPendingImports(
  journal: Journal,
  chosen: readonly string[],
  asked: readonly string[],
): Promise<void> {
  const wanted = new Set(chosen);
  const released = asked.flatMap((path) => watch.held.release(path) ?? []);
  inTransaction(journal, () => {
    for (const file of released) {
      if (!wanted.has(file.path)) rememberList(journal, file, 'unwanted');
    }
  });
  tellWaiting();

  const toLookAt = new Set<WatchedFolder>();
  for (const { path } of released) {
    const folder = watch.folders.find(({ files }) => files.has(path));
    if (!folder || !wanted.has(path)) continue;
    // It was held when it was finished; one that has changed since waits for its turn.
    const finished = { changedAt: performance.now() - FINISHED_MS, due: 0 };
    folder.unsettled.set(path, { ...(folder.unsettled.get(path) ?? finished), isWanted: true });
    toLookAt.add(folder);
  }
  for (const folder of toLookAt) {
    await folder.work;
    await lookAt(journal, folder);
  }
}

/** How the watch fared last. A list that can't be read is named for as long as it stays as it is. */
export function lastAutoImport(): AutoImportResult | null {
  const last = watch.reports.last();
  if (last?.ok === false) return last;
  const unreadable = watch.folders.flatMap((folder) =>
    [...folder.unreadable.values()].filter(({ path, fingerprint }) => folder.files.get(path) === fingerprint),
  );
  if (unreadable.length === 0) return last;
  const texts = failureTexts(unreadable.map(({ failure }) => failure));
  if (last && isImportNews(last)) texts.unshift(importedText(last));
  return { ok: false, at: new Date().toISOString(), message: texts.join(' ') };
}

/** Looks for new files and takes those that are due. */
function lookAt(journal: Journal, folder: WatchedFolder): Promise<void> {
  return workOn(folder, async () => {
    await noteChanges(journal, folder);
    await takeDueFiles(journal, folder);
  });
}

/** Does nothing while earlier work on the folder is still under way. */
function workOn(folder: WatchedFolder, work: () => Promise<void>): Promise<void> {
  folder.work ??= work()
    .catch((error) => {
      if (!isWatched(folder)) return;
      logFailure('Auto-import failed', folder.path, error);
      tellFullDriveOnce(error);
      watch.reports.failed(folder.path, FAILED);
    })
    .finally(() => {
      folder.work = undefined;
    });
  return folder.work;
}

/** False once the watch has been stopped or started over while the folder took its time. */
function isWatched(folder: WatchedFolder): boolean {
  return watch.folders.includes(folder);
}

/** `age` is how long the files have been as they are, as far as anybody knows. */
async function noteChanges(journal: Journal, folder: WatchedFolder, age = 0): Promise<void> {
  const { path: folderPath, files: before, unsettled } = folder;
  let files: Map<string, string>;
  try {
    files = await inTurn(folderPath, () => fileFingerprints(folderPath, (name) => name.toLowerCase().endsWith('.txt')));
  } catch {
    if (!isWatched(folder)) return;
    const kind = folderPath === getAutoImport(journal).folder ? 'main' : 'extra';
    const message = `Can't find the folder ${folderPath}. ${ADVICE[kind]} Settings → Sierra Chart → Import.`;
    watch.reports.missed(folderPath, message, kind);
    return;
  }
  if (!isWatched(folder)) return;
  watch.reports.answered(folderPath);
  const changed = [...files].filter(([path, fingerprint]) => before.get(path) !== fingerprint);
  const known = changed.length > 0 ? readKnownLists(journal) : new Map();
  folder.files = files;
  const changedAt = performance.now() - age;
  for (const [path, fingerprint] of changed) {
    if (known.get(path) === fingerprint) continue;
    unsettled.set(path, { changedAt, due: changedAt + SETTLE_MS, isWanted: unsettled.get(path)?.isWanted ?? false });
  }
}

/** Takes one file after another, and tells of them together. */
async function takeDueFiles(journal: Journal, folder: WatchedFolder): Promise<void> {
  const { held, reports } = watch;
  const heldBefore = held.changes();
  const run: ImportRun = { imported: [], failures: [], unreadable: [] };
  const began = performance.now();
  for (const [path, file] of folder.unsettled) {
    if (!isWatched(folder) || file.due > performance.now()) continue;
    if (!file.isWanted && performance.now() < began + GIVE_WAY_MS) await quietPage();
    await takeFile(journal, folder, path, file, run);
  }
  reports.ended(folder.path, run);
  if (held === watch.held && held.changes() !== heldBefore) tellWaiting();
  for (const list of run.unreadable) rememberList(journal, list, 'unreadable');
}

/** Imports the file or asks the trader about it. One that is locked or still being written is looked at again. */
async function takeFile(
  journal: Journal,
  folder: WatchedFolder,
  path: string,
  file: WaitingFile,
  run: ImportRun,
): Promise<void> {
  const { unsettled } = folder;
  const isFinished = performance.now() - file.changedAt >= FINISHED_MS;
  try {
    // Each in a turn of its own: other work on the drive needn't wait for hundreds of files.
    const loaded = await inTurn(folder.path, () => loadTradesList(path, isFinished));
    // The trader may have answered about the file meanwhile.
    if (!isWatched(folder) || unsettled.get(path) !== file) return;
    if (loaded) {
      const { fingerprint, modified } = loaded;
      // Being saved anew since the folder was listed, it may end anywhere: the next look has it wait.
      if (fingerprint !== folder.files.get(path)) return;
      const list = loaded.text === null ? null : parseTradesList(journal, loaded.text, isFinished);
      if (list === null || (list.isCutOff && !isFinished)) {
        file.due = file.changedAt + FINISHED_MS;
        return;
      }
      const imported = takeList(journal, { path, fingerprint, modified, isWanted: file.isWanted }, list, watch);
      if (imported) run.imported.push(imported);
    }
    unsettled.delete(path);
  } catch (error) {
    if (!isWatched(folder)) return;
    if (isNotFound(error)) {
      unsettled.delete(path);
      // The whole drive may be away: what is there again counts as new.
      folder.files.delete(path);
    } else if (error instanceof SierraImportError) {
      unsettled.delete(path);
      const fingerprint = folder.files.get(path) ?? '';
      const list = { path, fingerprint, failure: `${basename(path)}: ${error.message}` };
      folder.unreadable.set(path, list);
      if (!isToldUnreadable(journal, list)) run.unreadable.push(list);
    } else if (isFileError(error)) {
      if (isFinished) run.failures.push(`${basename(path)} can't be read. Another program may have it open.`);
    } else {
      file.due = performance.now() + FINISHED_MS;
      console.error('Auto-import failed', error);
      tellFullDriveOnce(error);
      run.failures.push(`${basename(path)}: ${FAILED}`);
    }
  }
}
