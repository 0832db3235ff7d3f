import type { AutoImportResult } from '../../../shared/settings/autoImport';
import type { DisplayInfo, StudyState } from '../../../shared/settings/study';
import { pause } from '../../platform/pause';
import type { Journal } from '../../store/database';
import { getStudySync } from '../../store/settings';
import { describeDataFolders, lookForDataFolders } from '../dataFolders';
import { inTurn } from '../files/inTurn';
import { isThere } from '../files/isThere';
import type { AfterImport } from '../tradesLists/importTradesList';
import { sendResendCommand, writeWaitingCommand } from './commandsFile';
import { missingDataFolder } from './missingDataFolder';
import { logFailure } from './repeatedFailures';
import { advanceResend, newResendRequest, type ResendRequest, resendState } from './resendRequest';
import { writeAllShotSettings } from './shotSettingsFile';
import { studyCharts } from './studyCharts';
import { fillsProblem, forgetFills, importChangedFills } from './studyFills';
import { studyFolders } from './studyFolders';
import { attachShots, readyShots } from './studyShots';

const POLL_MS = 1000;
const SETTINGS_EVERY = 5;

/** What following the study needs of the services around it. */
type StudyServices = {
  pushResult(result: AutoImportResult): void;
  /** Tells the page how many screenshots have just been attached. */
  pushShots(count: number): void;
  afterImport: AfterImport;
  listDisplays(): Promise<DisplayInfo[]>;
};

/** Aborted when what is under way no longer fits the journal: a restore has replaced it, or it is about to be closed. */
let round = new AbortController();

let resend: ResendRequest | null = null;
const openResend = () => (resend?.done === false ? resend : null);

/** Looks at the study folders every second from now on; answers the function that stops it at quit. */
export function startStudySync(journal: Journal, services: StudyServices): () => void {
  resetStudySync();
  const busy = new Set<string>();
  let ticks = 0;

  /** Leaves it out while the last one of that name is still under way: a folder may take long to answer. */
  const once = async (name: string, work: (signal: AbortSignal) => Promise<void>) => {
    if (busy.has(name)) return;
    busy.add(name);
    const { signal } = round;
    try {
      await work(signal);
    } catch (error) {
      if (!signal.aborted) logFailure('Following the study failed', name, error);
    } finally {
      busy.delete(name);
    }
  };

  const importFills = async (folder: string, signal: AbortSignal) => {
    if (!(await isThere(folder))) return;
    await writeWaitingCommand(folder);
    await inTurn(folder, async () => {
      if (signal.aborted || !getStudySync(journal).enabled) return;
      await importChangedFills(journal, folder, { ...services, openResend, signal });
    });
  };

  const takeShots = async (folder: string, signal: AbortSignal) => {
    const ready = await inTurn(folder, () => readyShots(journal, folder, Date.now(), signal));
    if (ready.length === 0) return;
    const displays = ready.some(({ shot }) => shot.mode === 'desktop') ? await displaysOrNone(services) : [];
    const attached = await inTurn(folder, () => attachShots(journal, ready, displays, signal));
    if (attached > 0) services.pushShots(attached);
  };

  const tellOfMissingFolder = missingDataFolder(journal, services.pushResult);
  const lookForFolders = () => once('the Data folders', () => lookForDataFolders(journal));
  const lookAtAll = async () => {
    const now = Date.now();
    if (ticks % SETTINGS_EVERY === 0) void once('the screenshot settings', () => writeAllShotSettings(journal));
    ticks += 1;
    void lookForFolders();
    void once('the missing Data folder', tellOfMissingFolder);
    const followed = studyFolders(journal).map(async (folder) => {
      await once(`fills in ${folder}`, (signal) => importFills(folder, signal));
      // Asking for the displays can take longer than a second; trades don't wait for it.
      void once(`screenshots in ${folder}`, (signal) => takeShots(folder, signal));
    });
    void once('the answers to a resend', async (signal) => {
      const request = openResend();
      if (!request) return;
      await Promise.race([Promise.all(followed), pause(POLL_MS)]);
      if (!signal.aborted) advanceResend(request, now, await studyCharts(journal, now));
    });
  };

  // At once: the first import asks for them.
  void lookForFolders();
  const timer = setInterval(() => void once('the folders', lookAtAll), POLL_MS);
  return () => {
    round.abort();
    clearInterval(timer);
  };
}

/** Gives up what is under way, and has every fills file read again at the next look. */
export function resetStudySync(): void {
  round.abort();
  round = new AbortController();
  forgetFills();
}

export async function studyState(journal: Journal, now = Date.now()): Promise<StudyState> {
  const [folders, charts, [dataFolder = null]] = await Promise.all([
    Promise.all(studyFolders(journal).map(async (path) => ({ path, found: await isThere(path) }))),
    studyCharts(journal, now),
    describeDataFolders(journal),
  ]);
  return {
    enabled: getStudySync(journal).enabled,
    folder: folders[0]?.path ?? null,
    found: folders[0]?.found ?? false,
    dataFolder,
    folders,
    charts,
    problem: fillsProblem(folders.map(({ path }) => path)),
    resend: resend && resendState(resend, charts),
  };
}

/** Asks every connected chart to write its fills again; deleted trades may come back then, if the trader allows it. */
export async function requestResend(journal: Journal, now = Date.now()): Promise<StudyState> {
  const { folders, charts } = await studyState(journal, now);
  const found = folders.filter((folder) => folder.found).map(({ path }) => path);
  if (found.length > 0) {
    resend = newResendRequest(now, charts);
    resetStudySync();
    await sendResendCommand(found, resend.id);
  }
  return studyState(journal, now);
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
