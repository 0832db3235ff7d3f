/** What some handlers ask of services that start-up makes. */

export type PriceMeasuring = {
  /** Queues trades for their MFE, MAE and post-exit figures; returns at once. */
  measureTrades(tradeIds: number[]): void;
};

export type ScreenshotFiles = {
  /** Deletes files of the screenshots folder that nothing names any more. */
  deleteScreenshotFiles(fileNames: string[]): Promise<void>;
};

export type SafetyBackups = {
  /** Makes a safety copy of the journal; a failure is answered in words for the trader. */
  backUpBeforeChange(): { ok: true } | { ok: false; message: string };
};
