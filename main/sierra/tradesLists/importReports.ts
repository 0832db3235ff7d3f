import {
  type AutoImportResult,
  importedText,
  isImportNews,
  type MissingFolder,
} from '../../../shared/settings/autoImport';
import { sumOf } from '../../../shared/stats/average';
import { plural } from '../../../shared/values/format';
import type { KnownFile } from '../../store/knownLists';

export type ImportedList = {
  fileName: string;
  added: number;
  /** Those whose account is deleted. */
  inBin: number;
  /** All others. */
  addedIds: number[];
  /** Damaged positions. */
  leftOut: number;
  /** The deleted trades that simulated ones equal. */
  simsLeftOut: number[];
};

/** A list whose content can't be read, and why. */
export type UnreadableList = KnownFile & { failure: string };

/** What became of files that were taken one after another. */
export type ImportRun = {
  imported: ImportedList[];
  failures: string[];
  /** The lists that can't be read, unless the trader was told so of them as they are now. */
  unreadable: UnreadableList[];
};

/** What is to say of watched folders, told to the page where it is news to the trader. */
export type ImportReports = {
  last(): AutoImportResult | null;
  /** Tells of a folder's files that were taken in one run together. */
  ended(folder: string, run: ImportRun): void;
  /** A failure is told once while it repeats. */
  failed(folder: string, message: string): void;
  /** The same of a folder that isn't there, until it answers. */
  missed(folder: string, message: string, kind: MissingFolder): void;
  /** A folder answers: if it was missing, that is over. */
  answered(folder: string): void;
  /** Only these are looked at from now on: that others are missing is over, too. */
  watching(folders: readonly string[]): void;
  /** How another folder fared last is no news of these. */
  keepLastOf(folders: readonly string[]): void;
};

export function importReports(push: (result: AutoImportResult) => void): ImportReports {
  let last: { folder: string; result: AutoImportResult } | null = null;
  // Those since the last success: two missing folders take turns at every look.
  const told = new Set<string>();
  /** Missing folders, and what was told of them. */
  const missing = new Map<string, string>();
  const now = () => new Date().toISOString();
  const report = (folder: string, result: AutoImportResult, isNews: boolean) => {
    last = { folder, result };
    if (isNews) push(result);
  };
  /** Whether one of these failures wasn't told yet; from here on all were. */
  const areNews = (failures: readonly string[]) => {
    const isNews = failures.some((failure) => !told.has(failure));
    for (const failure of failures) told.add(failure);
    return isNews;
  };
  const failed = (folder: string, message: string, kind?: MissingFolder) =>
    report(folder, { ok: false, at: now(), message, missing: kind }, areNews([message]));
  /** That these are missing is over; the one that `returned` is there again. */
  const endMissing = (folders: readonly string[], returned?: string) => {
    const over = folders.flatMap((folder) => missing.get(folder) ?? []);
    if (over.length === 0) return;
    for (const folder of folders) missing.delete(folder);
    for (const failure of over) told.delete(failure);
    const result: AutoImportResult = { ok: true, at: now(), fileName: '', added: 0, returned, over };
    if (returned !== undefined) last = { folder: returned, result };
    push(result);
  };
  return {
    last: () => last?.result ?? null,
    ended(folder, { imported, failures, unreadable }) {
      const texts = failureTexts([...failures, ...unreadable.map(({ failure }) => failure)]);
      const hasFailed = texts.length > 0;
      const [newest] = imported.slice(-1);
      if (newest) {
        told.clear();
        const result = sumUp(imported.filter(isImportNews)) ?? newest;
        report(folder, { ok: true, at: now(), ...result }, isImportNews(result));
        if (isImportNews(result)) texts.unshift(importedText(result));
      }
      if (!hasFailed) return;
      // The page shows what came last: a failure waits there until it is read, and takes the place of the success.
      const failure: AutoImportResult = { ok: false, at: now(), message: texts.join(' ') };
      if (areNews(failures) || unreadable.length > 0) push(failure);
      // Lists that can't be read are named by the watch itself, until they are mended or gone.
      if (failures.length > 0) last = { folder, result: failure };
    },
    failed,
    missed(folder, message, kind) {
      // The main folder may have become another one.
      if (missing.get(folder) !== message) endMissing([folder]);
      missing.set(folder, message);
      failed(folder, message, kind);
    },
    answered: (folder) => endMissing([folder], folder),
    watching: (folders) => endMissing([...missing.keys()].filter((path) => !folders.includes(path))),
    keepLastOf(folders) {
      if (last && !folders.includes(last.folder)) last = null;
    },
  };
}

function sumUp(lists: readonly ImportedList[]): ImportedList | undefined {
  if (lists.length <= 1) return lists[0];
  return {
    fileName: plural(lists.length, 'Trades list'),
    added: sumOf(lists.map(({ added }) => added)),
    inBin: sumOf(lists.map(({ inBin }) => inBin)),
    addedIds: lists.flatMap(({ addedIds }) => addedIds),
    // Saved day after day, they all hold the same damaged positions.
    leftOut: Math.max(...lists.map(({ leftOut }) => leftOut)),
    simsLeftOut: [...new Set(lists.flatMap(({ simsLeftOut }) => simsLeftOut))],
  };
}

/** Names the first of several failures. */
export function failureTexts([first, ...others]: readonly string[]): string[] {
  if (first === undefined) return [];
  return others.length === 0 ? [first] : [first, `${plural(others.length, 'more Trades list')} failed, too.`];
}
