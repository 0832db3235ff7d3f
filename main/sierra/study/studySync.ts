import { existsSync } from 'node:fs';
import type { AutoImportResult } from '../../../shared/settings/autoImport';
import type { DisplayInfo, StudyState } from '../../../shared/settings/study';
import { plural } from '../../../shared/values/format';
import type { Journal } from '../../store/database';
import { getStudySync } from '../../store/settings';
import { fileFingerprints } from '../files/fileFingerprints';
import { isFileError, isNotFound } from '../files/readTextFile';
import { platformZone } from '../platformZone';
import type { AfterImport } from '../tradesLists/importTradesList';
import { sendResendCommand, writeWaitingCommands } from './commandsFile';
import { type FillsReader, fillsReader } from './fillsReader';
import { importStudyFile, type StudyImport } from './importStudyFile';
import { forgetFailure, logFailure } from './repeatedFailures';
import { advanceResend, newResendRequest, type ResendRequest, resendState } from './resendRequest';
import { writeAllShotSettings } from './shotSettingsFile';
import { studyCharts } from './studyCharts';
import { foundStudyFolders, studyFolders } from './studyFolders';
import { attachShot, readyShots } from './studyShots';

const POLL_MS = 1000;
const SETTINGS_EVERY = 5;
const FAILED = 'Reading the study file failed';

/** What following the study needs of the services around it. */
type StudyServices = {
  pushResult(result: AutoImportResult): void;
  /** Tells the page how many screenshots have just been attached. */
  pushShots(count: number): void;
  afterImport: AfterImport;
  screenshotsFolder(): string;
  listDisplays(): Promise<DisplayInfo[]>;
};

type FillsFile = {
  read: FillsReader;
  /** The file as it was when its trades were last saved. */
  fingerprint?: string;
  /** After a failure that isn't the file's: when to try again. Each try reads the whole file. */
  retryAt?: number;
};
const RETRY_MS = 30_000;

let fillsFiles = new Map<string, FillsFile>();
let problem: string | null = null;
let resend: ResendRequest | null = null;

/** Looks at the study folders every second from now on; answers the function that stops it at quit. */
export function startStudySync(journal: Journal, services: StudyServices): () => void {
  fillsFiles = new Map();
  let ticks = 0;
  let attaching = false;
  let stopped = false;

  const attachShots = async (folders: readonly string[]) => {
    const ready = folders.flatMap((folder) => readyShots(journal, folder, Date.now()));
    if (ready.length === 0) return;
    const displays = ready.some(({ shot }) => shot.mode === 'desktop') ? await displaysOrNone(services) : [];
    if (stopped) return;
    const attached = ready.filter((shot) => attachShot(journal, shot, services.screenshotsFolder(), displays));
    if (attached.length > 0) services.pushShots(attached.length);
  };

  const tick = async () => {
    if (ticks % SETTINGS_EVERY === 0) writeAllShotSettings(journal);
    ticks += 1;
    const folders = foundStudyFolders(journal);
    if (folders.length === 0) return;
    writeWaitingCommands();
    if (getStudySync(journal).enabled) importChangedFiles(journal, folders, services);
    const now = Date.now();
    if (resend && !resend.done) advanceResend(resend, now, studyCharts(journal, now));
    // Asking for the displays can take longer than a second; trades don't wait for it.
    if (attaching) return;
    attaching = true;
    await attachShots(folders).finally(() => {
      attaching = false;
    });
  };

  const timer = setInterval(() => {
    tick().catch((error: unknown) => logFailure('Following the study failed', '', error));
  }, POLL_MS);
  return () => {
    stopped = true;
    clearInterval(timer);
  };
}

/** Has every fills file read again at the next look. */
export function resetStudySync(): void {
  fillsFiles.clear();
}

export function studyState(journal: Journal, now = Date.now()): StudyState {
  const folders = studyFolders(journal).map((path) => ({ path, found: existsSync(path) }));
  const charts = studyCharts(journal, now);
  return {
    enabled: getStudySync(journal).enabled,
    folder: folders[0]?.path ?? null,
    found: folders[0]?.found ?? false,
    folders,
    charts,
    problem,
    resend: resend && resendState(resend, charts),
  };
}

/** Asks every connected chart to write its fills again; deleted trades may come back then, if the trader allows it. */
export function requestResend(journal: Journal, now = Date.now()): StudyState {
  const folders = foundStudyFolders(journal);
  if (folders.length > 0) {
    const request = newResendRequest(now, studyCharts(journal, now));
    sendResendCommand(folders, request.id);
    resend = request;
    resetStudySync();
  }
  return studyState(journal, now);
}

function importChangedFiles(journal: Journal, folders: readonly string[], services: StudyServices): void {
  const found = new Map(folders.flatMap((folder) => [...fillsFilesIn(folder)]));
  fillsFiles = new Map([...found.keys()].map((path) => [path, fillsFiles.get(path) ?? { read: fillsReader(path) }]));
  for (const [path, file] of fillsFiles) {
    const fingerprint = found.get(path);
    if (file.fingerprint === fingerprint || (file.retryAt ?? 0) > performance.now()) continue;
    if (importFile(journal, path, file, services)) file.fingerprint = fingerprint;
  }
}

function fillsFilesIn(folder: string): Map<string, string> {
  try {
    return fileFingerprints(folder, (name) => name.startsWith('fills__') && name.endsWith('.jsonl'));
  } catch {
    // The folder went away since it was found.
    return new Map();
  }
}

/** Answers whether the file's trades are safe; otherwise it is read again. */
function importFile(
  journal: Journal,
  path: string,
  file: FillsFile,
  { afterImport, pushResult }: StudyServices,
): boolean {
  const asked = resend?.done === false ? resend : null;
  let result: StudyImport;
  try {
    const options = { resend: asked !== null, freeFiles: afterImport.freeFiles };
    result = importStudyFile(journal, file.read, platformZone(journal), options);
  } catch (error) {
    if (isNotFound(error)) return false;
    if (!isFileError(error)) {
      // What was read but not saved must come again.
      file.read = fillsReader(path);
      file.retryAt = performance.now() + RETRY_MS;
    }
    logFailure(FAILED, path, error);
    problem = "Something went wrong while reading the study's trades. No trades were changed.";
    return false;
  }
  forgetFailure(FAILED, path);
  problem = leftOutText(result);
  if (result.added === 0) return true;
  if (asked) asked.added += result.added;
  afterImport.onAdded(result.addedIds);
  pushResult({ ok: true, at: new Date().toISOString(), fileName: 'Sierra Chart', added: result.added });
  return true;
}

function leftOutText({ unknownProducts, absurdFills }: StudyImport): string | null {
  const sentences: string[] = [];
  if (unknownProducts.length > 0) {
    sentences.push(`Trades in ${unknownProducts.join(', ')} were left out: Kestrune doesn't know their tick size.`);
  }
  if (absurdFills > 0) {
    sentences.push(
      `${plural(absurdFills, 'fill was', 'fills were')} left out: no trade has such a day, size or price.`,
    );
  }
  return sentences.length === 0 ? null : sentences.join(' ');
}

/** A picture is worth attaching even when nobody can say which display it shows. */
async function displaysOrNone({ listDisplays }: StudyServices): Promise<DisplayInfo[]> {
  try {
    return await listDisplays();
  } catch (error) {
    logFailure('Asking for the displays failed', '', error);
    return [];
  }
}
