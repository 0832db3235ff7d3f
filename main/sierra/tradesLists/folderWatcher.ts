import { statSync } from 'node:fs';
import { basename } from 'node:path';
import { type AutoImportResult, type PendingImport, watchedFolders } from '../../../shared/settings/autoImport';
import { compareText } from '../../../shared/values/compareText';
import type { Journal } from '../../store/database';
import { getAutoImport } from '../../store/settings';
import { fileFingerprints } from '../files/fileFingerprints';
import { isFileError, isNotFound, readTextStart } from '../files/readTextFile';
import { type AfterImport, countNewTrades, FINISHED_MS, importSierraFile, readTradesList } from './importTradesList';
import { SierraImportError } from './sierraImportError';
import { looksLikeTradesList, type ParsedTradesList } from './tradesList';

const POLL_MS = 1000;
/** A file that hasn't changed for this long may be completely written. */
const SETTLE_MS = 1500;

type Listeners = {
  pushResult(result: AutoImportResult): void;
  pushWaiting(waiting: PendingImport[]): void;
  afterImport: AfterImport;
};

/** A changed file that wasn't taken yet. Its times don't follow the PC's clock, which may be set back. */
type WaitingFile = {
  changedAt: number;
  /** When it is looked at next. */
  due: number;
  /** The trader was asked about it and wants it. */
  isWanted: boolean;
};

type Watch = Listeners & {
  folders: string[];
  timer?: NodeJS.Timeout;
  /** By folder: the files of its last listing with their fingerprints. */
  listings: Map<string, Map<string, string>>;
  unsettled: Map<string, WaitingFile>;
  held: Map<string, PendingImport>;
  last: AutoImportResult | null;
  /** The failures since the last success: two missing folders take turns at every look. */
  told: Set<string>;
};

let watch = newWatch({
  pushResult: () => {},
  pushWaiting: () => {},
  afterImport: { freeFiles: () => {}, onAdded: () => {} },
});

function newWatch(listeners: Listeners): Watch {
  return {
    ...listeners,
    folders: [],
    listings: new Map(),
    unsettled: new Map(),
    held: new Map(),
    last: null,
    told: new Set(),
  };
}

/** Watches the folders of the "autoImport" setting from now on; answers the function that stops it at quit. */
export function startAutoImport(
  journal: Journal,
  pushResult: Listeners['pushResult'],
  pushWaiting: Listeners['pushWaiting'],
  afterImport: AfterImport,
): () => void {
  clearInterval(watch.timer);
  const started = newWatch({ pushResult, pushWaiting, afterImport });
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
  const isSame = wanted.length === folders.length && wanted.every((folder, index) => folder === folders[index]);
  if (!isSame) restartAutoImport(journal);
}

/** Looks at every file anew; for another journal, which may name other folders and lack trades taken from them. */
export function restartAutoImport(journal: Journal): void {
  const folders = foldersToWatch(journal);
  clearInterval(watch.timer);
  watch.folders = folders;
  watch.listings.clear();
  watch.unsettled.clear();
  if (watch.held.size > 0) {
    watch.held.clear();
    watch.pushWaiting([]);
  }
  if (folders.length === 0) return;
  watch.timer = setInterval(() => checkFolders(journal), POLL_MS);
  // Files that are there already are as good as settled: the first timed poll takes them.
  checkFolders(journal, performance.now() - SETTLE_MS);
}

function foldersToWatch(journal: Journal): string[] {
  const settings = getAutoImport(journal);
  return settings.enabled ? watchedFolders(settings) : [];
}

/** The files that wait for the trader's answer, oldest first. */
export function pendingImports(): PendingImport[] {
  return [...watch.held.values()].sort((a, b) => compareText(a.modifiedAt, b.modifiedAt));
}

/** Releases the files that the trader was asked about and imports the chosen ones. */
export function answerPendingImports(journal: Journal, chosen: readonly string[], asked: readonly string[]): void {
  for (const path of asked) {
    if (!watch.held.delete(path) || !chosen.includes(path)) continue;
    // It was held when it was finished; one that has changed since waits for its turn.
    const finished = { changedAt: performance.now() - FINISHED_MS, due: 0 };
    watch.unsettled.set(path, { ...(watch.unsettled.get(path) ?? finished), isWanted: true });
  }
  checkFolders(journal);
  watch.pushWaiting(pendingImports());
}

export function lastAutoImport(): AutoImportResult | null {
  return watch.last;
}

function checkFolders(journal: Journal, now = performance.now()): void {
  for (const folder of watch.folders) noteChanges(folder, now);
  for (const [path, file] of watch.unsettled) {
    if (file.due <= now) takeFile(journal, path, file, now);
  }
}

function noteChanges(folder: string, now: number): void {
  let files: Map<string, string>;
  try {
    files = fileFingerprints(folder, (name) => name.toLowerCase().endsWith('.txt'));
  } catch {
    reportFailure(`Can't find the folder ${folder}. Choose the folder in Settings → Sierra Chart → Import.`);
    return;
  }
  const before = watch.listings.get(folder);
  for (const [path, fingerprint] of files) {
    if (before?.get(path) === fingerprint) continue;
    const isWanted = watch.unsettled.get(path)?.isWanted ?? false;
    watch.unsettled.set(path, { changedAt: now, due: now + SETTLE_MS, isWanted });
  }
  watch.listings.set(folder, files);
}

/** Imports the file or asks the trader about it. One that is locked or still being written is looked at again. */
function takeFile(journal: Journal, path: string, file: WaitingFile, now: number): void {
  const isFinished = now - file.changedAt >= FINISHED_MS;
  try {
    const start = readTextStart(path);
    if (looksLikeTradesList(start)) {
      // Half a header lacks columns.
      const list = isFinished || start.includes('\n') ? readTradesList(journal, path, isFinished) : null;
      if (list === null || (list.isCutOff && !isFinished)) {
        file.due = file.changedAt + FINISHED_MS;
        return;
      }
      if (file.isWanted || !getAutoImport(journal).confirm) importList(journal, path, list);
      else holdList(journal, path, list);
    }
    watch.unsettled.delete(path);
  } catch (error) {
    if (isNotFound(error)) {
      watch.unsettled.delete(path);
    } else if (error instanceof SierraImportError) {
      watch.unsettled.delete(path);
      reportFailure(`${basename(path)}: ${error.message}`);
    } else if (isFileError(error)) {
      if (isFinished) reportFailure(`${basename(path)} can't be read. Another program may have it open.`);
    } else {
      file.due = now + FINISHED_MS;
      console.error('Auto-import failed', error);
      reportFailure('Something went wrong while importing automatically. No trades were changed.');
    }
  }
}

/** Asks the trader about a file that brings new trades. */
function holdList(journal: Journal, path: string, list: ParsedTradesList): void {
  const newTrades = countNewTrades(journal, list);
  if (newTrades > 0) {
    const modifiedAt = statSync(path).mtime.toISOString();
    watch.held.set(path, { path, fileName: basename(path), modifiedAt, newTrades });
  } else if (!watch.held.delete(path)) {
    return;
  }
  watch.pushWaiting(pendingImports());
}

function importList(journal: Journal, path: string, list: ParsedTradesList): void {
  const at = new Date().toISOString();
  const { fileName, added } = importSierraFile(journal, path, watch.afterImport, list);
  report({ ok: true, at, fileName, added });
}

function reportFailure(message: string): void {
  report({ ok: false, at: new Date().toISOString(), message });
}

/** Tells the page what is news to the trader: trades added, and a failure once while it repeats. */
function report(result: AutoImportResult): void {
  const { told } = watch;
  watch.last = result;
  const isNews = result.ok ? result.added > 0 : !told.has(result.message);
  if (result.ok) told.clear();
  else told.add(result.message);
  if (isNews) watch.pushResult(result);
}
