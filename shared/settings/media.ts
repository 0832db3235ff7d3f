/** The scheme of our own under which the page loads screenshots. */
export const SCREENSHOT_SCHEME = 'kestrune-shot';

/** The address of a screenshot file for the page. */
export function screenshotUrl(fileName: string): string {
  return `${SCREENSHOT_SCHEME}://shots/${encodeURIComponent(fileName)}`;
}

/** The screenshots folder, as the settings show it. */
export type MediaState = {
  folder: string;
  isDefault: boolean;
  found: boolean;
  files: number;
  bytes: number;
  unattached: { files: number; bytes: number };
};

export type MediaFolderResult = { ok: true; state: MediaState; moved: number } | { ok: false; message: string };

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

/** What importing another journal's export would do. */
export type JournalJsonSummary = {
  filePath: string;
  fileName: string;
  trades: number;
  newTrades: number;
  existing: number;
  deleted: number;
  stops: number;
  targets: number;
  skipped: number;
  strategyCodes: number;
  partial: number;
  folder: string | null;
  listedShots: number;
  shots: number;
};

export type JournalJsonResult = { added: number; stops: number; targets: number; shots: number; shotTrades: number };
