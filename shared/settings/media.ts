import { isOneOf } from '../values/checks';

/** The scheme of our own under which the page loads screenshots. */
export const SCREENSHOT_SCHEME = 'kestrune-shot';

/** The address of a screenshot file for the page. */
export function screenshotUrl(fileName: string): string {
  return `${SCREENSHOT_SCHEME}://shots/${encodeURIComponent(fileName)}`;
}

export const SCREENSHOTS_FOLDER_GONE = "The screenshots folder can't be found. Is its drive connected?";
export const SCREENSHOTS_DRIVE_FULL = 'The drive that holds your screenshots is full.';

/** What keeps every picture out of the screenshots folder, in words for the trader; null for any other failure. */
export function keepingProblem(error: unknown): string | null {
  const message = error instanceof Error ? error.message : null;
  return isOneOf(message, [SCREENSHOTS_FOLDER_GONE, SCREENSHOTS_DRIVE_FULL]) ? message : null;
}

/** The screenshots folder, as the settings show it. */
export type MediaState = {
  folder: string;
  isDefault: boolean;
  found: boolean;
  files: number;
  bytes: number;
  /** How many pictures the journal names that aren't there whole. */
  missing: number;
  unattached: { files: number; bytes: number };
  /** The files by which other journals say that they use the folder too. */
  others: string[];
};

export type MediaFolderResult =
  | {
      ok: true;
      state: MediaState;
      moved: number;
      /** The pictures that couldn't be read, and the folder that they are still in. */
      left: { files: number; folder: string };
    }
  | { ok: false; message: string };

/** What importing a folder of automatic screenshots would do. */
export type FolderShotSummary = {
  folder: string;
  files: number;
  unreadable: number;
  noTrade: number;
  already: number;
  toImport: number;
  copies: number;
  trades: number;
};

/** How many trades of the journal get what they lacked and another journal's export has. */
export type FilledGaps = {
  stops: number;
  targets: number;
  commissions: number;
  notes: number;
  bookmarks: number;
  strategies: number;
};

/** What importing another journal's export would do. */
export type JournalJsonSummary = FilledGaps & {
  filePath: string;
  fileName: string;
  trades: number;
  newTrades: number;
  existing: number;
  deleted: number;
  skipped: number;
  strategyCodes: number;
  partial: number;
  folder: string | null;
  listedShots: number;
  shots: number;
};

export type JournalJsonResult = FilledGaps & {
  added: number;
  /** Of these, those whose account is deleted: they wait with it in the bin. */
  inBin: number;
  /** All others. */
  addedIds: number[];
  shots: number;
  shotTrades: number;
};
