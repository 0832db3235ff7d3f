import { isRecord, isWholeNumber } from '../values/checks';
import type { Direction } from './trade';

export type Screenshot = { id: number; fileName: string; caption: string; capturedAt: string };

/** Who a screenshot belongs to, as the pages name it: a trade or a trading day. */
export type ScreenshotOwner = { tradeId: number } | { sessionDay: string };

export type DeletedScreenshot = Screenshot & {
  deletedAt: string;
  owner:
    | { kind: 'trade'; tradeId: number; symbol: string; direction: Direction; entryTime: string }
    | { kind: 'session'; day: string };
};

/** The owner's screenshots after files were added, and what was wrong with those that were not. */
export type ScreenshotAddResult = { screenshots: Screenshot[]; problems: string[] };

/** The first screenshot of every trade and day that has one. */
export type GalleryCovers = {
  trades: { tradeId: number; fileName: string }[];
  sessions: { day: string; fileName: string; count: number; notes: string }[];
};

/** In one request. */
export const MAX_SCREENSHOT_IDS = 10_000;
export const MAX_ADDED_FILES = 50;

export const MAX_CAPTION_LENGTH = 5_000;

/** Exactly one owner; whether the trade or day exists is looked up later. */
export function isScreenshotOwner(value: unknown): value is ScreenshotOwner {
  if (!isRecord(value) || Object.keys(value).length !== 1) return false;
  return isWholeNumber(value.tradeId) || typeof value.sessionDay === 'string';
}
