/*
 * Reads the parts out of an automatic screenshot's file name, and derives the pictures' order and
 * captions from them. A name must fit the pattern as a whole, or it gives undefined. Sorting and
 * captions therefore work on complete parts and never look at the file itself.
 */
import { MONTH_CODES } from '../../../shared/trades/contracts';

type FolderShotEvent = 'entry' | 'fill' | 'exit';

/** What another screenshot tool wrote into the name of a picture that it took by itself. */
export type FolderShot = {
  fileName: string;
  root: string;
  /** Only when the name has one. */
  account?: string;
  /**
   * Local to the name: whole seconds, without a time zone.
   */
  entryTime: string;
  event: FolderShotEvent;
  /** Only for a fill. */
  fill?: number;
  screen: number;
};

// ESZ24.CME_acct-Sim1_20241105_093012_fill2_screen1.png
const NAME = new RegExp(
  [
    `^(?<root>[a-z0-9]+?)[${MONTH_CODES}]\\d{1,2}\\.[a-z]+`,
    '_(?:acct-(?<account>.+?)_)?',
    '(?<year>\\d{4})(?<month>\\d\\d)(?<day>\\d\\d)_(?<hour>\\d\\d)(?<minute>\\d\\d)(?<second>\\d\\d)',
    '_(?<moment>entry|exit|fill(?<fill>\\d+))_screen(?<screen>\\d+)\\.(?:png|jpe?g)$',
  ].join(''),
  'i',
);

/**
 * The root is matched as short as the rest allows: 'm2kh5.cme' gives M2K, with h5 left as the
 * contract month.
 */
export function parseFolderShotName(fileName: string): FolderShot | undefined {
  const parts = NAME.exec(fileName)?.groups;
  if (!parts) return undefined;
  const { root = '', account, year, month, day, hour, minute, second, moment = '', fill, screen } = parts;
  return {
    fileName,
    root: root.toUpperCase(),
    ...(account !== undefined && { account }),
    entryTime: `${year}-${month}-${day}T${hour}:${minute}:${second}`,
    ...(fill === undefined
      ? { event: moment.toLowerCase() === 'entry' ? 'entry' : 'exit' }
      : { event: 'fill', fill: Number(fill) }),
    screen: Number(screen),
  };
}

const EVENT_ORDER: Record<FolderShotEvent, number> = { entry: 0, fill: 1, exit: 2 };

/** The order in which the pictures were taken. */
export function compareFolderShots(a: FolderShot, b: FolderShot): number {
  // Both texts have the same fixed width, so comparing them as text compares the times.
  if (a.entryTime !== b.entryTime) return a.entryTime < b.entryTime ? -1 : 1;
  // Fills compare as numbers, which puts fill 2 before fill 10.
  return (
    EVENT_ORDER[a.event] - EVENT_ORDER[b.event] ||
    (a.fill ?? 0) - (b.fill ?? 0) ||
    a.screen - b.screen ||
    a.fileName.localeCompare(b.fileName)
  );
}

const EVENT_LABEL: Record<FolderShotEvent, string> = { entry: 'Entry', fill: 'Fill', exit: 'Exit' };

export function folderShotCaption({ event, fill, screen }: FolderShot): string {
  return `${EVENT_LABEL[event]}${fill === undefined ? '' : ` ${fill}`} · Screen ${screen}`;
}
