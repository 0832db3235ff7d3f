import { sumOf } from '../stats/average';
import { isListOf, isRecord, isText } from '../values/checks';
import { plural } from '../values/format';

export const MAX_EXTRA_IMPORT_FOLDERS = 20;
/** In one request. */
export const MAX_ANSWERED_PATHS = 500;
const LONGEST_PATH = 1999;

/** Whether and where the folder watch looks for saved Trades lists, and whether it asks before importing. */
export type AutoImportSettings = { enabled: boolean; folder: string | null; confirm: boolean; extraFolders: string[] };
export const DEFAULT_AUTO_IMPORT: AutoImportSettings = {
  enabled: false,
  folder: null,
  confirm: true,
  extraFolders: [],
};

export function isAutoImportSettings(value: unknown): value is AutoImportSettings {
  return (
    isRecord(value) &&
    typeof value.enabled === 'boolean' &&
    (value.folder === null || isPath(value.folder)) &&
    typeof value.confirm === 'boolean' &&
    isListOf(value.extraFolders, isPath, MAX_EXTRA_IMPORT_FOLDERS)
  );
}

/** The main folder and the extra ones, each once. */
export function watchedFolders(settings: AutoImportSettings): string[] {
  const folders = settings.folder === null ? settings.extraFolders : [settings.folder, ...settings.extraFolders];
  return [...new Set(folders)];
}

/** What one import of a Trades list did. */
export type ImportSummary = {
  fileName: string;
  tradesFound: number;
  added: number;
  /** Of the added ones, those whose account is deleted: they wait with it in the bin. */
  inBin: number;
  /** All others. */
  addedIds: number[];
  duplicates: number;
  /** Left out because the trader deleted them or removed them for good. */
  blocked: number;
  /** Deleted trades that were cleared so that the file could bring them back. */
  reimported: number;
  /** The deleted trades that simulated ones of the file equal, where the setting about them keeps these out. */
  simsLeftOut: number[];
  openPositionsSkipped: number;
  warnings: string[];
};

/** A saved Trades list that waits for the trader's answer. */
export type PendingImport = {
  path: string;
  fileName: string;
  modifiedAt: string;
  newTrades: number;
  simsLeftOut: number;
  /** Its new trades, divided by the waiting lists that they stand in: what several share is the same group of each. */
  groups: [group: number, trades: number][];
};

/** How many trades the lists bring together: one that stands in several of them counts once. */
export function countPendingTrades(lists: readonly PendingImport[]): number {
  return sumOf([...new Map(lists.flatMap(({ groups }) => groups)).values()]);
}

/** Sierra Chart's Data folder, the main one of those watched for Trades lists, or another of these. */
export type MissingFolder = 'data' | 'main' | 'extra';

/**
 * `fileName` is what brought the trades, be it several lists; `inBin` counts those whose account is deleted, `leftOut`
 * damaged positions, `simsLeftOut` are the deleted trades that simulated ones equal; `returned` is a watched folder
 * that was missing and is there again; `over` are the messages of failures that no longer hold, `missing` marks one that
 * holds until it is named there.
 */
export type AutoImportResult =
  | {
      ok: true;
      at: string;
      fileName: string;
      added: number;
      inBin?: number;
      addedIds?: number[];
      leftOut?: number;
      simsLeftOut?: number[];
      returned?: string;
      over?: string[];
    }
  | { ok: false; at: string; message: string; missing?: MissingFolder };

/** What the trader reads of trades that came in by themselves. */
export function importedText(result: ImportNews & { fileName: string; inBin?: number }): string {
  const { added, fileName, inBin = 0, simsLeftOut = [] } = result;
  const sims = simsLeftOut.length;
  const texts = [`${added === 0 ? 'No new trades' : plural(added, 'new trade')} imported from ${fileName}.`];
  if (inBin > 0) texts.push(inBinText(inBin));
  if (sims > 0) {
    const trades = plural(sims, 'simulated trade equals a deleted one', 'simulated trades equal deleted ones');
    texts.push(`${trades} and stayed out: see Settings → Deleted.`);
  }
  return texts.join(' ');
}

type ImportNews = { added: number; simsLeftOut?: readonly number[] };

/** Whether the trader wants to hear of an import. */
export function isImportNews({ added, simsLeftOut = [] }: ImportNews): boolean {
  return added > 0 || simsLeftOut.length > 0;
}

/** Where the trades of a deleted account are. */
export function inBinText(count: number): string {
  const place = 'in Settings → Deleted, with';
  return `${plural(count, `trade is ${place} its`, `trades are ${place} their`)} account.`;
}

export type AutoImportState = { settings: AutoImportSettings; last: AutoImportResult | null };

export function isPathList(value: unknown): value is string[] {
  return isListOf(value, isPath, MAX_ANSWERED_PATHS);
}

function isPath(value: unknown): value is string {
  return isText(value, LONGEST_PATH, 1);
}
