import { readFile, stat } from 'node:fs/promises';
import type { AutoImportResult } from '../../../shared/settings/autoImport';
import { sumOf } from '../../../shared/stats/average';
import { plural } from '../../../shared/values/format';
import type { Journal } from '../../store/database';
import { tellFullDriveOnce } from '../../store/fullDrive';
import { platformZone } from '../../store/platformZone';
import { fileFingerprints } from '../files/fileFingerprints';
import { isFileError, isNotFound } from '../files/readTextFile';
import type { AfterImport } from '../tradesLists/importTradesList';
import { type FillsReader, fillsReader } from './fillsReader';
import { importStudyFile, type StudyImport } from './importStudyFile';
import { forgetFailure, logFailure } from './repeatedFailures';
import type { ResendRequest } from './resendRequest';
import { REST_MS } from './studyTrades';

type FillsFile = {
  read: FillsReader;
  /** The file as it was when its trades were last saved. */
  fingerprint?: string;
  /** After a failure that isn't the file's: when to try again. Each try reads the whole file. */
  retryAt?: number;
  hasFailed?: boolean;
  /** One of its trades is left for a later look, be the file the same then. */
  isWaiting?: boolean;
  /** What its trades couldn't be made of when it was last read. */
  leftOut?: Pick<StudyImport, 'unknownProducts' | 'absurdFills'>;
};
const RETRY_MS = 30_000;
const FAILED = 'Reading the study file failed';

/** By study folder and path. */
const fillsFiles = new Map<string, Map<string, FillsFile>>();

/** What is wrong with the fills files of the study folders, for the trader. */
export function fillsProblem(folders: readonly string[]): string | null {
  const files = folders.flatMap((folder) => [...(fillsFiles.get(folder)?.values() ?? [])]);
  const sentences: string[] = [];
  if (files.some(({ hasFailed }) => hasFailed)) {
    sentences.push("Something went wrong while reading the study's trades. No trades were changed.");
  }
  const products = new Set(files.flatMap(({ leftOut }) => leftOut?.unknownProducts ?? []));
  if (products.size > 0) {
    sentences.push(`Trades in ${[...products].join(', ')} were left out: Kestrune doesn't know their tick size.`);
  }
  const absurdFills = sumOf(files.map(({ leftOut }) => leftOut?.absurdFills ?? 0));
  if (absurdFills > 0) {
    sentences.push(
      `${plural(absurdFills, 'fill was', 'fills were')} left out: no trade has such a day, size or price.`,
    );
  }
  return sentences.length === 0 ? null : sentences.join(' ');
}

/** Has every fills file read again at the next look; until then stands what came of it before. */
export function forgetFills(): void {
  for (const files of fillsFiles.values()) {
    for (const [path, { hasFailed, leftOut }] of files) files.set(path, { read: fillsReader(), hasFailed, leftOut });
  }
}

type FillsServices = {
  pushResult(result: AutoImportResult): void;
  afterImport: AfterImport;
  /** The trader's request for all trades, while it is open. */
  openResend(): ResendRequest | null;
  /** Aborted when the journal is about to be closed. */
  signal: AbortSignal;
};

type SavedFills = Pick<StudyImport, 'added' | 'inBin' | 'addedIds'>;

/** Saves the trades of a study folder's fills files that have changed, and tells of them together. */
export async function importChangedFills(journal: Journal, folder: string, services: FillsServices): Promise<void> {
  const found = await fillsFilesIn(folder);
  const known = fillsFiles.get(folder);
  const files = new Map([...found.keys()].map((path) => [path, known?.get(path) ?? { read: fillsReader() }]));
  fillsFiles.set(folder, files);
  const saved: SavedFills = { added: 0, inBin: 0, addedIds: [] };
  for (const [path, file] of files) {
    const fingerprint = found.get(path);
    const isDone = file.fingerprint === fingerprint && !file.isWaiting;
    if (isDone || (file.retryAt ?? 0) > performance.now()) continue;
    if (await importFile(journal, path, file, services, saved)) file.fingerprint = fingerprint;
    if (services.signal.aborted) break;
  }
  if (saved.added === 0) return;
  services.pushResult({ ok: true, at: new Date().toISOString(), fileName: 'Sierra Chart', ...saved });
}

async function fillsFilesIn(folder: string): Promise<Map<string, string>> {
  try {
    return await fileFingerprints(folder, (name) => name.startsWith('fills__') && name.endsWith('.jsonl'));
  } catch {
    // The folder went away since it was found.
    return new Map();
  }
}

/** Counts the new trades in `saved`; answers whether the file's are safe, otherwise it is read again. */
async function importFile(
  journal: Journal,
  path: string,
  file: FillsFile,
  { afterImport, openResend, signal }: FillsServices,
  saved: SavedFills,
): Promise<boolean> {
  let result: StudyImport;
  let asked: ResendRequest | null;
  try {
    const bytes = await readFile(path);
    const { mtimeMs } = await stat(path);
    if (signal.aborted) return false;
    asked = openResend();
    const options = { resend: asked !== null, freeFiles: afterImport.freeFiles };
    // Deleted trades may come back only while the request is open: none of them can wait.
    const mayGoOn = !asked && Date.now() - mtimeMs < REST_MS;
    const trades = file.read(bytes, platformZone(journal), mayGoOn ? performance.now() : undefined);
    result = importStudyFile(journal, trades, options);
  } catch (error) {
    if (isNotFound(error)) return false;
    if (!isFileError(error)) {
      // What was read but not saved must come again.
      file.read = fillsReader();
      file.retryAt = performance.now() + RETRY_MS;
    }
    logFailure(FAILED, path, error);
    tellFullDriveOnce(error);
    file.hasFailed = true;
    return false;
  }
  forgetFailure(FAILED, path);
  file.hasFailed = false;
  file.leftOut = result;
  file.isWaiting = result.isWaiting;
  if (result.added === 0) {
    if (result.hasChanged) afterImport.onChanged();
    return true;
  }
  if (asked) asked.added += result.added;
  afterImport.onAdded(result.addedIds);
  saved.added += result.added;
  saved.inBin += result.inBin;
  saved.addedIds = [...saved.addedIds, ...result.addedIds];
  return true;
}
