import { readFileSync, rmSync, statSync } from 'node:fs';
import { join } from 'node:path';
import { type DisplayInfo, sameMonitor } from '../../../shared/settings/study';
import { keepScreenshot } from '../../screenshots/keepScreenshot';
import type { Journal } from '../../store/database';
import { isNotFound } from '../files/readTextFile';
import { platformZone } from '../platformZone';
import { findShotTrades } from './findShotTrades';
import { namesIn } from './namesIn';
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
 * the state of the journal in which its trade wasn't there.
 */
type SeenShot = { modified: number; shot: ShotDescription; lookedAt?: string };
const seen = new Map<string, SeenShot>();

/** A picture that is completely written and whose trade is in the journal. */
type ReadyShot = { path: string; image: string; shot: ShotDescription; tradeId: number };

/** The study's screenshots that can be attached now. Tidies up those that never can be, or already are. */
export function readyShots(journal: Journal, studyFolder: string, now: number): ReadyShot[] {
  const folder = join(studyFolder, 'shots');
  const names = namesIn(folder).filter((name) => name.endsWith('.json'));
  if (names.length === 0) return [];
  const zone = platformZone(journal);
  // A trade can only have come while something was written; looking again before that finds nothing new.
  const state = `${journal.prepare('SELECT total_changes()').pluck().get()}|${zone}`;

  const waiting: { path: string; image: string; known: SeenShot }[] = [];
  for (const name of names) {
    const path = join(folder, name);
    withFailureLogged(path, () => {
      const known = look(path, now);
      if (!known) return;
      const image = join(folder, known.shot.image);
      const imageModified = modifiedAt(image);
      if (imageModified === undefined) {
        if (now - known.modified > GIVE_UP_MS) removeStudyFiles(path, image);
      } else if (now - imageModified >= SETTLE_MS && known.lookedAt !== state) {
        waiting.push({ path, image, known });
      }
    });
  }
  if (waiting.length === 0) return [];

  const shots = waiting.map(({ known }) => known.shot);
  const trades = findShotTrades(journal, shots, zone);
  const isKept = keptShotFinder(journal);
  return waiting.flatMap(({ path, image, known }, index) => {
    const { shot } = known;
    const tradeId = trades[index];
    if (tradeId === undefined) {
      known.lookedAt = state;
      return [];
    }
    if (!isKept(tradeId, shot)) return [{ path, image, shot, tradeId }];
    withFailureLogged(path, () => removeStudyFiles(path, image));
    return [];
  });
}

/**
 * Tells whether a trade has the picture already: the study's files can be locked, or the program can end before they
 * are deleted.
 */
function keptShotFinder(journal: Journal): (tradeId: number, shot: ShotDescription) => boolean {
  const find = journal.prepare('SELECT 1 FROM screenshots WHERE trade_id = ? AND source_name = ? AND captured_at = ?');
  return (tradeId, { image, taken }) => find.get(tradeId, image, taken) !== undefined;
}

/** Copies the picture into the screenshots folder and records it; answers whether that worked. */
export function attachShot(
  journal: Journal,
  { path, image, shot, tradeId }: ReadyShot,
  screenshotsFolder: string,
  displays: readonly DisplayInfo[],
): boolean {
  let attached = false;
  withFailureLogged(path, () => {
    keepScreenshot(journal, screenshotsFolder, readFileSync(image), {
      parent: { tradeId },
      moment: shot.event,
      extension: '.png',
      caption: `${EVENT_LABEL[shot.event]} · ${placeOf(shot, displays)}`,
      capturedAt: shot.taken,
      sourceName: shot.image,
    });
    attached = true;
    removeStudyFiles(path, image);
  });
  return attached;
}

function placeOf({ mode, monitor }: ShotDescription, displays: readonly DisplayInfo[]): string {
  if (mode === 'chart') return 'Chart';
  const display = monitor && displays.find(({ rect }) => sameMonitor(rect, monitor));
  return `Display ${display?.number ?? '?'}`;
}

/** Reads a description that is new or has changed; undefined when it has gone or is no use. */
function look(path: string, now: number): SeenShot | undefined {
  const modified = modifiedAt(path);
  if (modified === undefined) return undefined;
  const known = seen.get(path);
  if (known?.modified === modified) return known;
  const shot = readShotDescription(readFileSync(path, 'utf8'));
  if (!shot) {
    // The study may not have finished writing it.
    if (now - modified >= SETTLE_MS) rmSync(path, { force: true });
    return undefined;
  }
  const read = { modified, shot };
  seen.set(path, read);
  return read;
}

/** The picture goes first: a description that stays behind is known, a picture without one would stay for good. */
function removeStudyFiles(path: string, image: string): void {
  rmSync(image, { force: true });
  rmSync(path, { force: true });
  seen.delete(path);
  forgetFailure(FAILED, path);
}

function modifiedAt(path: string): number | undefined {
  return statSync(path, { throwIfNoEntry: false })?.mtimeMs;
}

/** The files stay for the next look; one that vanished meanwhile needs no word. */
function withFailureLogged(path: string, work: () => void): void {
  try {
    work();
  } catch (error) {
    if (!isNotFound(error)) logFailure(FAILED, path, error);
  }
}
