import { readFile, rm, stat } from 'node:fs/promises';
import { join } from 'node:path';
import { type DisplayInfo, sameMonitor } from '../../../shared/settings/study';
import { completeScreenshot, keepScreenshot } from '../../screenshots/keepScreenshot';
import { defaultScreenshotsFolder, screenshotsFolder } from '../../screenshots/mediaFolder';
import type { Journal } from '../../store/database';
import { journalState } from '../../store/journalState';
import { platformZone } from '../../store/platformZone';
import { isThere } from '../files/isThere';
import { namesIn } from '../files/namesIn';
import { isNotFound } from '../files/readTextFile';
import { findShotTrades } from './findShotTrades';
import { forgetFailure, logFailure } from './repeatedFailures';
import { readShotDescription, type ShotDescription, type ShotEvent } from './shotDescription';

/** A file that changed more recently may still be being written. */
const SETTLE_MS = 1500;
/** A picture that hasn't followed its description by then never will. */
const GIVE_UP_MS = 120_000;
const FAILED = 'Attaching a study screenshot failed';

const EVENT_LABEL: Record<ShotEvent, string> = { entry: 'Entry', scale: 'Scale', exit: 'Exit' };

/**
 * What is known of a description, so that one that waits for its trade isn't read again at every look. `lookedAt` is
 * the state of the journal in which its trade wasn't there. `isKept` says that only the study's files are left to delete.
 */
type SeenShot = { modified: number; shot: ShotDescription; lookedAt?: string; isKept?: boolean };
const seen = new Map<string, SeenShot>();

/** A picture that is completely written and whose trade is in the journal. */
type ReadyShot = { path: string; image: string; shot: ShotDescription; tradeId: number };

/** The study's screenshots that can be attached now. Tidies up those that never can be, or already are. */
export async function readyShots(
  journal: Journal,
  studyFolder: string,
  now: number,
  signal: AbortSignal,
): Promise<ReadyShot[]> {
  const folder = join(studyFolder, 'shots');
  const names = (await namesIn(folder)).filter((name) => name.endsWith('.json'));
  if (names.length === 0 || signal.aborted) return [];
  const zone = platformZone(journal);
  // A trade can only have come while something was written; looking again before that finds nothing new.
  const state = `${journalState(journal)}|${zone}`;

  const waiting: { path: string; image: string; known: SeenShot }[] = [];
  for (const name of names) {
    const path = join(folder, name);
    await withFailureLogged(path, async () => {
      const known = await look(path, now);
      if (!known) return;
      const image = join(folder, known.shot.image);
      const imageModified = await modifiedAt(image);
      if (imageModified === undefined) {
        if (now - known.modified > GIVE_UP_MS) await removeStudyFiles(path, image);
      } else if (now - imageModified >= SETTLE_MS && known.lookedAt !== state) {
        waiting.push({ path, image, known });
      }
    });
  }
  // While the drive of the screenshots folder is away, they wait.
  if (waiting.length === 0 || !(await hasScreenshotsFolder()) || signal.aborted) return [];

  const shots = waiting.map(({ known }) => known.shot);
  const trades = findShotTrades(journal, shots, zone);
  const keptAs = keptShotFinder(journal);
  const ready: ReadyShot[] = [];
  for (const [index, { path, image, known }] of waiting.entries()) {
    const { shot } = known;
    const tradeId = trades[index];
    const fileName = tradeId === undefined ? undefined : keptAs(tradeId, shot);
    if (tradeId === undefined) known.lookedAt = state;
    else if (fileName === undefined) ready.push({ path, image, shot, tradeId });
    else await withFailureLogged(path, () => finishShot(path, image, known, fileName));
  }
  return ready;
}

async function hasScreenshotsFolder(): Promise<boolean> {
  const folder = screenshotsFolder();
  return folder === defaultScreenshotsFolder() || isThere(folder);
}

/**
 * Finds the picture that a trade has already: the study's files can be locked, or the program can end before they are
 * deleted.
 */
function keptShotFinder(journal: Journal): (tradeId: number, shot: ShotDescription) => string | undefined {
  const find = journal
    .prepare<[number, string, string], string>(
      'SELECT file_name FROM screenshots WHERE trade_id = ? AND source_name = ? AND captured_at = ?',
    )
    .pluck();
  return (tradeId, { image, taken }) => find.get(tradeId, image, taken);
}

/** The record alone doesn't prove that the picture is there. */
async function finishShot(path: string, image: string, known: SeenShot, fileName: string): Promise<void> {
  if (!known.isKept) await completeScreenshot(fileName, await readFile(image));
  known.isKept = true;
  await removeStudyFiles(path, image);
}

/** Copies the pictures into the screenshots folder and records them; answers how many that worked for. */
export async function attachShots(
  journal: Journal,
  shots: readonly ReadyShot[],
  displays: readonly DisplayInfo[],
  signal: AbortSignal,
): Promise<number> {
  let attached = 0;
  for (const shot of shots) {
    if (!signal.aborted && (await attachShot(journal, shot, displays, signal))) attached += 1;
  }
  return attached;
}

async function attachShot(
  journal: Journal,
  { path, image, shot, tradeId }: ReadyShot,
  displays: readonly DisplayInfo[],
  signal: AbortSignal,
): Promise<boolean> {
  let attached = false;
  await withFailureLogged(path, async () => {
    const picture = await readFile(image);
    if (signal.aborted) return;
    await keepScreenshot(journal, picture, {
      parent: { tradeId },
      moment: shot.event,
      extension: '.png',
      caption: `${EVENT_LABEL[shot.event]} · ${placeOf(shot, displays)}`,
      capturedAt: shot.taken,
      sourceName: shot.image,
    });
    attached = true;
    await removeStudyFiles(path, image);
  });
  return attached;
}

function placeOf({ mode, monitor }: ShotDescription, displays: readonly DisplayInfo[]): string {
  if (mode === 'chart') return 'Chart';
  const display = monitor && displays.find(({ rect }) => sameMonitor(rect, monitor));
  return `Display ${display?.number ?? '?'}`;
}

/** Reads a description that is new or has changed; undefined when it has gone or is no use. */
async function look(path: string, now: number): Promise<SeenShot | undefined> {
  const modified = await modifiedAt(path);
  if (modified === undefined) return undefined;
  const known = seen.get(path);
  if (known?.modified === modified) return known;
  const shot = readShotDescription(await readFile(path, 'utf8'));
  if (!shot) {
    // The study may not have finished writing it.
    if (now - modified >= SETTLE_MS) await rm(path, { force: true });
    return undefined;
  }
  const read = { modified, shot };
  seen.set(path, read);
  return read;
}

/** The picture goes first: a description that stays behind is known, a picture without one would stay for good. */
async function removeStudyFiles(path: string, image: string): Promise<void> {
  await rm(image, { force: true });
  await rm(path, { force: true });
  seen.delete(path);
  forgetFailure(FAILED, path);
}

async function modifiedAt(path: string): Promise<number | undefined> {
  try {
    return (await stat(path)).mtimeMs;
  } catch (error) {
    if (isNotFound(error)) return undefined;
    throw error;
  }
}

/** The files stay for the next look; one that vanished meanwhile needs no word. */
async function withFailureLogged(path: string, work: () => Promise<void>): Promise<void> {
  try {
    await work();
  } catch (error) {
    if (!isNotFound(error)) logFailure(FAILED, path, error);
  }
}
