import { writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { isFiniteNumber } from '../../shared/values/checks';
import type { Rectangle, WindowPlacement } from '../platform/host';
import { readJsonRecord } from '../platform/readJsonRecord';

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
  if (position === null) return;
  const stored: StoredPlacement = { ...position, ...size, maximized, fullScreen };
  try {
    writeFileSync(stateFile(dataFolder), JSON.stringify(stored));
  } catch (error) {
    console.error('Saving the window state failed', error);
  }
}

/** False when the display that the window stood on is gone. */
export function onScreen({ position, size }: WindowPlacement, workAreas: readonly Rectangle[]): boolean {
  if (position === null) return true;
  return workAreas.some(
    (area) =>
      position.x < area.x + area.width &&
      position.x + size.width > area.x &&
      position.y < area.y + area.height &&
      position.y + size.height > area.y,
  );
}

/** Where a window of the usual size stands on a display, or a smaller one where that has less room. */
export function inMiddle(area: Rectangle): Pick<WindowPlacement, 'position' | 'size'> {
  const width = Math.min(DEFAULT_PLACEMENT.size.width, area.width);
  const height = Math.min(DEFAULT_PLACEMENT.size.height, area.height);
  const position = {
    x: area.x + Math.floor((area.width - width) / 2),
    y: area.y + Math.floor((area.height - height) / 2),
  };
  return { position, size: { width, height } };
}

function stateFile(dataFolder: string): string {
  return join(dataFolder, 'window-state.json');
}
