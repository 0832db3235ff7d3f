import { statSync } from 'node:fs';
import { basename } from 'node:path';
import { type AutoImportResult, type PendingImport, watchedFolders } from '../../shared/settings/autoImport';
import type { Journal } from '../store/database';
import { getAutoImport } from '../store/settings';
import { fileFingerprints } from './fileFingerprints';
import { type AfterImport, importSierraFile, previewSierraFile } from './importTradesList';
import { isNotFound, readTextFile } from './readTextFile';
import { SierraImportError } from './sierraImportError';
import { looksLikeTradesList } from './tradesList';

const POLL_MS = 1000;
/** A file counts as completely written when it hasn't changed for this long. */
const SETTLE_MS = 1500;

type Listeners = {
  pushResult(result: AutoImportResult): void;
  pushWaiting(waiting: PendingImport[]): void;
  afterImport: AfterImport;
};

type Watch = Listeners & {
  folders: string[];
  timer?: NodeJS.Timeout;
  /** By folder: the files of its last listing with their fingerprints. */
  listings: Map<string, Map<string, string>>;
  /** Changed files that may still be being written, with the moment of their last change. */
  unsettled: Map<string, number>;
  held: Map<string, PendingImport>;
  last: AutoImportResult | null;
};

let watch = newWatch({
  pushResult: () => {},
  pushWaiting: () => {},
  afterImport: { freeFiles: () => {}, onAdded: () => {} },
});

function newWatch(listeners: Listeners): Watch {
  return { ...listeners, folders: [], listings: new Map(), unsettled: new Map(), held: new Map(), last: null };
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
  const checkAll = (now: number) => {
    for (const folder of folders) checkFolder(journal, folder, now);
  };
  watch.timer = setInterval(() => checkAll(Date.now()), POLL_MS);
  // Files that are there already are as good as settled: the first timed poll takes them.
  checkAll(Date.now() - SETTLE_MS);
}

function foldersToWatch(journal: Journal): string[] {
  const settings = getAutoImport(journal);
  return settings.enabled ? watchedFolders(settings) : [];
}

/** The files that wait for the trader's answer, oldest first. */
export function pendingImports(): PendingImport[] {
  return [...watch.held.values()].sort((a, b) =>
    a.modifiedAt < b.modifiedAt ? -1 : a.modifiedAt > b.modifiedAt ? 1 : 0,
  );
}

/** Releases the files that the trader was asked about and imports the chosen ones. */
export function answerPendingImports(journal: Journal, chosen: readonly string[], asked: readonly string[]): void {
  for (const path of asked) {
    if (watch.held.delete(path) && chosen.includes(path)) importFile(journal, path);
  }
  watch.pushWaiting(pendingImports());
}

export function lastAutoImport(): AutoImportResult | null {
  return watch.last;
}

function checkFolder(journal: Journal, folder: string, now: number): void {
  let files: Map<string, string>;
  try {
    files = fileFingerprints(folder, (name) => name.toLowerCase().endsWith('.txt'));
  } catch {
    const message = `Can't find the folder ${folder}. Choose the folder in Settings → Sierra Chart → Import.`;
    report({ ok: false, at: new Date(now).toISOString(), message });
    return;
  }
  const before = watch.listings.get(folder);
  for (const [path, fingerprint] of files) {
    if (before?.get(path) !== fingerprint) watch.unsettled.set(path, now);
  }
  watch.listings.set(folder, files);

  const { confirm } = getAutoImport(journal);
  for (const [path, changedAt] of watch.unsettled) {
    if (now - changedAt < SETTLE_MS) continue;
    watch.unsettled.delete(path);
    if (confirm) holdFile(journal, path);
    else importFile(journal, path);
  }
}

/** Asks the trader about a file that brings new trades. It never imports: the trader hasn't agreed yet. */
function holdFile(journal: Journal, path: string): void {
  const at = new Date().toISOString();
  try {
    if (!looksLikeTradesList(readTextFile(path))) return;
    const { fileName, newTrades } = previewSierraFile(journal, path);
    if (newTrades > 0) {
      watch.held.set(path, { path, fileName, modifiedAt: statSync(path).mtime.toISOString(), newTrades });
    } else if (!watch.held.delete(path)) {
      return;
    }
    watch.pushWaiting(pendingImports());
  } catch (error) {
    reportFailure(error, path, at);
  }
}

function importFile(journal: Journal, path: string): void {
  const at = new Date().toISOString();
  try {
    if (!looksLikeTradesList(readTextFile(path))) return;
    const { fileName, added } = importSierraFile(journal, path, watch.afterImport);
    report({ ok: true, at, fileName, added });
  } catch (error) {
    reportFailure(error, path, at);
  }
}

function reportFailure(error: unknown, path: string, at: string): void {
  if (isNotFound(error)) return;
  if (error instanceof SierraImportError) {
    report({ ok: false, at, message: `${basename(path)}: ${error.message}` });
    return;
  }
  console.error('Auto-import failed', error);
  report({
    ok: false,
    at,
    message: 'Something went wrong while importing automatically. No trades were changed.',
  });
}

/** Tells the page what is news to the trader: trades added, and a failure once while it repeats. */
function report(result: AutoImportResult): void {
  const { last } = watch;
  const repeats = !result.ok && last?.ok === false && last.message === result.message;
  watch.last = result;
  if (result.ok ? result.added > 0 : !repeats) watch.pushResult(result);
}
