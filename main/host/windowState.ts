/*
 * Keeps the window's placement as JSON in the data folder and judges whether a placement can still
 * be used. Saving writes position and size flat into one record; reading checks the four numbers
 * and builds the placement from them again. A missing or damaged file reads as null, and a failed
 * write is only logged. The judgement touches no file: it compares the placement with the work
 * areas it is given.
 */
import { writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { isFiniteNumber } from '../../shared/values/checks';
import type { Rectangle, WindowPlacement } from '../platform/host';
import { readJsonRecord } from '../platform/readJsonRecord';
import { hasRoom, INVISIBLE_EDGE, overlap } from '../platform/windowPlaces';

export const MINIMUM_SIZE = { width: 1024, height: 640 };

export const DEFAULT_PLACEMENT: WindowPlacement = {
  position: null,
  size: { width: 1400, height: 900 },
  maximized: false,
  fullScreen: false,
};

type StoredPlacement = Rectangle & { maximized: boolean; fullScreen: boolean };

/** Where the window stood when it was last closed, or null when that isn't known. */
export function readState(dataFolder: string): WindowPlacement | null {
  const stored = readJsonRecord(stateFile(dataFolder));
  if (stored === undefined) return null;
  const { x, y, width, height } = stored;
  if (!isFiniteNumber(x) || !isFiniteNumber(y) || !isFiniteNumber(width) || !isFiniteNumber(height)) return null;
  return {
    position: { x, y },
    size: { width, height },
    maximized: stored.maximized === true,
    fullScreen: stored.fullScreen === true,
  };
}

export function saveState(dataFolder: string, { position, size, maximized, fullScreen }: WindowPlacement): void {
  // Without a position nothing is written, and an earlier file stays as it is.
  if (position === null) return;
  const stored: StoredPlacement = { ...position, ...size, maximized, fullScreen };
  try {
    writeFileSync(stateFile(dataFolder), JSON.stringify(stored));
  } catch (error) {
    console.error('Saving the window state failed', error);
  }
}

const TITLE_BAR_HEIGHT = 30;

/** False when the trader can't take hold of the window there, or no longer has the room for it. */
export function onScreen({ position, size }: WindowPlacement, workAreas: readonly Rectangle[]): boolean {
  if (position === null) return true;
  const titleBar = { ...position, width: size.width, height: TITLE_BAR_HEIGHT };
  // One area has to show enough of the title bar by itself. With its top at y = 1032 on an area
  // that ends at 1040, only 8 of the 30 pixels are left.
  if (!workAreas.some((area) => overlap(titleBar, area) > INVISIBLE_EDGE)) return false;
  // The box around all areas, so that a window may span displays: areas from -1920 to 1920 give a
  // width of 3840. The check above has ruled out an empty list, for which Math.max gives
  // -Infinity.
  const room = {
    width: Math.max(...workAreas.map(({ x, width }) => x + width)) - Math.min(...workAreas.map(({ x }) => x)),
    height: Math.max(...workAreas.map(({ y, height }) => y + height)) - Math.min(...workAreas.map(({ y }) => y)),
  };
  return hasRoom(room, size, MINIMUM_SIZE);
}

function stateFile(dataFolder: string): string {
  return join(dataFolder, 'window-state.json');
}
