import { type AutoImportResult, importedText } from '../../../shared/settings/autoImport';
import { sumOf } from '../../../shared/stats/average';
import { plural } from '../../../shared/values/format';
import type { KnownFile } from '../../store/knownLists';

export type ImportedList = {
  fileName: string;
  added: number;
  /** Those whose account is deleted. */
  inBin: number;
  /** Damaged positions. */
  leftOut: number;
};

/** A list whose content can't be read, and why. */
export type UnreadableList = KnownFile & { failure: string };

/** What became of files that were taken one after another. */
export type ImportRun = {
  imported: ImportedList[];
  failures: string[];
  /** The lists among the failures that the trader wasn't told of as they are now. */
  unreadable: UnreadableList[];
};

/** What the folder watch has to say, told to the page where it is news to the trader. */
export type ImportReports = {
  last(): AutoImportResult | null;
  /** Tells of a run's files together. */
  ended(run: ImportRun): void;
  /** A failure is told once while it repeats. */
  failed(message: string): void;
  /** A folder answers again; tells so when its failure was told. */
  returned(folder: string, failure: string): void;
};

export function importReports(push: (result: AutoImportResult) => void): ImportReports {
  let last: AutoImportResult | null = null;
  // Those since the last success: two missing folders take turns at every look.
  const told = new Set<string>();
  const now = () => new Date().toISOString();
  const report = (result: AutoImportResult, isNews: boolean) => {
    last = result;
    if (isNews) push(result);
  };
  const failed = (message: string, causes: readonly string[]) => {
    const isNews = causes.some((cause) => !told.has(cause));
    for (const cause of causes) told.add(cause);
    report({ ok: false, at: now(), message }, isNews);
  };
  return {
    last: () => last,
    ended({ imported, failures, unreadable }) {
      // Who has saved a list anew waits for word, be it the same.
      for (const { failure } of unreadable) told.delete(failure);
      const texts = failureTexts(failures);
      const [newest] = imported.slice(-1);
      if (newest) {
        told.clear();
        const result = sumUp(imported.filter(({ added }) => added > 0)) ?? newest;
        report({ ok: true, at: now(), ...result }, result.added > 0);
        if (result.added > 0) texts.unshift(importedText(result));
      }
      const success = last?.ok ? last : null;
      // The page shows what came last: a failure waits there until it is read, and takes the place of the success.
      if (failures.length > 0) failed(texts.join(' '), failures);
      // The watch itself names lists that can't be read, and only until they are mended or gone.
      if (unreadable.length > 0 && unreadable.length === failures.length) last = success;
    },
    failed: (message) => failed(message, [message]),
    returned(folder, failure) {
      if (told.delete(failure)) report({ ok: true, at: now(), fileName: '', added: 0, returned: folder }, true);
    },
  };
}

function sumUp(lists: readonly ImportedList[]): ImportedList | undefined {
  if (lists.length <= 1) return lists[0];
  return {
    fileName: plural(lists.length, 'Trades list'),
    added: sumOf(lists.map(({ added }) => added)),
    inBin: sumOf(lists.map(({ inBin }) => inBin)),
    // Saved day after day, they all hold the same damaged positions.
    leftOut: Math.max(...lists.map(({ leftOut }) => leftOut)),
  };
}

/** Names the first of several failures. */
export function failureTexts([first, ...others]: readonly string[]): string[] {
  if (first === undefined) return [];
  return others.length === 0 ? [first] : [first, `${plural(others.length, 'more Trades list')} failed, too.`];
}
