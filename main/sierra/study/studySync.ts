import { existsSync } from 'node:fs';
import type { AutoImportResult } from '../../../shared/settings/autoImport';
import type { DisplayInfo, StudyState } from '../../../shared/settings/study';
import type { Journal } from '../../store/database';
import { getStudySync } from '../../store/settings';
import { fileFingerprints } from '../fileFingerprints';
import type { AfterImport } from '../importTradesList';
import { platformZone } from '../platformZone';
import { isNotFound } from '../readTextFile';
import { sendResendCommand } from './commandsFile';
import { importStudyFile, type StudyImport } from './importStudyFile';
import { logFailure } from './repeatedFailures';
import { advanceResend, newResendRequest, type ResendRequest, resendState } from './resendRequest';
import { writeAllShotSettings } from './shotSettingsFile';
import { studyCharts } from './studyCharts';
import { foundStudyFolders, studyFolders } from './studyFolders';
import { attachShot, readyShots } from './studyShots';

const POLL_MS = 1000;
const SETTINGS_EVERY = 5;

/** What following the study needs of the services around it. */
export type StudyServices = {
  pushResult(result: AutoImportResult): void;
  /** Tells the page how many screenshots have just been attached. */
  pushShots(count: number): void;
  afterImport: AfterImport;
  screenshotsFolder(): string;
  listDisplays(): Promise<DisplayInfo[]>;
};

/** By path: the fills files as they were when they were read last. */
let readFiles = new Map<string, string>();
let problem: string | null = null;
let resend: ResendRequest | null = null;

/** Looks at the study folders every second from now on; answers the function that stops it at quit. */
export function startStudySync(journal: Journal, services: StudyServices): () => void {
  readFiles = new Map();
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
  readFiles.clear();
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
  const files = new Map(folders.flatMap((folder) => [...fillsFiles(folder)]));
  const changed = [...files].filter(([path, fingerprint]) => readFiles.get(path) !== fingerprint);
  readFiles = files;
  if (changed.length === 0) return;
  const zone = platformZone(journal);
  for (const [path] of changed) importFile(journal, path, zone, services);
}

function fillsFiles(folder: string): Map<string, string> {
  try {
    return fileFingerprints(folder, (name) => name.startsWith('fills__') && name.endsWith('.jsonl'));
  } catch {
    // The folder went away since it was found.
    return new Map();
  }
}

function importFile(journal: Journal, path: string, zone: string, { afterImport, pushResult }: StudyServices): void {
  const asked = resend?.done === false ? resend : null;
  const result = readTrades(journal, path, zone, { resend: asked !== null, freeFiles: afterImport.freeFiles });
  if (!result) return;
  problem =
    result.unknownProducts.length === 0
      ? null
      : `Trades in ${result.unknownProducts.join(', ')} were left out: Kestrune doesn't know their tick size.`;
  if (result.added === 0) return;
  if (asked) asked.added += result.added;
  afterImport.onAdded(result.addedIds);
  pushResult({ ok: true, at: new Date().toISOString(), fileName: 'Sierra Chart', added: result.added });
}

function readTrades(...args: Parameters<typeof importStudyFile>): StudyImport | undefined {
  try {
    return importStudyFile(...args);
  } catch (error) {
    if (isNotFound(error)) return undefined;
    console.error('Reading the study file failed', args[1], error);
    problem = "Something went wrong while reading the study's trades. No trades were changed.";
    return undefined;
  }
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
