import { isListOf, isOneOf, isRecord, isText, isWholeNumber } from '../values/checks';
import type { Direction, ExcursionSource } from './trade';

/** Best and worst open profit worked out from a price file. */
export type PriceExcursion = { mfe: number; mae: number; file: string };

const POST_EXIT_ENDS = ['stop', 'cap', 'day', 'open'] as const;
export type PostExitEnd = (typeof POST_EXIT_ENDS)[number];

export function isPostExitEnd(value: unknown): value is PostExitEnd {
  return isOneOf(value, POST_EXIT_ENDS);
}

/** How far the price ran in the trade's favour after the exit; `until` is an instant in ms, NaN when unknown. */
export type PostExit = {
  bestPrice: number;
  ticks: number;
  dollars: number;
  secondsToBest: number;
  end: PostExitEnd;
  until: number;
};

/** A trade that left at or through its stop: nothing is tracked after it. */
export function stoppedOut(
  { direction }: { direction: Direction },
  exitPrice: number,
  stopPrice: number | null,
): boolean {
  if (stopPrice === null) return false;
  return direction === 'long' ? exitPrice <= stopPrice : exitPrice >= stopPrice;
}

export const MAX_DATA_FOLDERS = 20;

export type ExcursionSettings = { source: ExcursionSource; dataFolder: string | null; extraDataFolders: string[] };
export const DEFAULT_EXCURSION_SETTINGS: ExcursionSettings = {
  source: 'import',
  dataFolder: null,
  extraDataFolders: [],
};

export function isExcursionSource(value: unknown): value is ExcursionSource {
  return value === 'import' || value === 'price';
}

function isFolderList(value: unknown): value is string[] {
  return isListOf(value, (folder): folder is string => isText(folder, 1999, 1), MAX_DATA_FOLDERS);
}

export function isExcursionSettings(value: unknown): value is ExcursionSettings {
  return (
    isRecord(value) &&
    isExcursionSource(value.source) &&
    (value.dataFolder === null || isText(value.dataFolder)) &&
    isFolderList(value.extraDataFolders)
  );
}

export const MAX_POST_EXIT_CAP = 24 * 60;

/** Longest tracking after the exit; 0 tracks to the end of the trading day. */
export type PostExitSettings = { capMinutes: number };
export const DEFAULT_POST_EXIT_SETTINGS: PostExitSettings = { capMinutes: 60 };

export function isPostExitSettings(value: unknown): value is PostExitSettings {
  return isRecord(value) && isWholeNumber(value.capMinutes, 0, MAX_POST_EXIT_CAP);
}

/** Progress of the background job that measures trades against the price files. */
export type ExcursionJob = { running: boolean; done: number; total: number; found: number; missing: number };

/** A Data folder, whether it is there, and whether it holds price files as one of Sierra Chart does. */
export type DataFolder = { path: string; found: boolean; hasPrices: boolean };

export type ExcursionState = {
  settings: ExcursionSettings;
  folder: string | null;
  folders: DataFolder[];
  job: ExcursionJob;
  postExit: PostExitSettings;
};

/** Times of a path are ms on the platform's own clock, as if it were UTC. */
export type PnlPathPoint = [time: number, pnl: number];
export type PnlPathMarker = { time: number; pnl: number; kind: 'entry' | 'partial' | 'close'; quantity: number };
/** The trade's own span, and that of the first price file with records; without one, the last three are missing. */
export type PriceGap = { from: number; to: number; file?: string; first?: number; last?: number };

/** Sierra Chart writes its price files some seconds late; one that doesn't go on for this long was closed. */
export const LATEST_WRITING_MS = 5 * 60_000;

/** Whether a price file with this last record all but reaches a trade's exit, so that the rest is on its way. */
export function isJustBehind(last: number, exitTime: number): boolean {
  return last < exitTime && exitTime - last < LATEST_WRITING_MS;
}

type PriceRefusal = 'no-folder' | 'unknown-product' | 'no-file' | 'no-prices';
/** A trade's gross result over its life; `after` is what holding on from the exit would have brought. */
export type PnlPath = { points: PnlPathPoint[]; markers: PnlPathMarker[]; after: PnlPathPoint[] };
export type FoundPnlPath = { ok: true; file: string } & PnlPath;
export type RefusedPnlPath = { ok: false; reason: PriceRefusal; gap?: PriceGap };
export type PnlPathResult = FoundPnlPath | RefusedPnlPath;
