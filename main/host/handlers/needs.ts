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
  /**
   * Makes a change once a safety copy of the journal is whole, and no other backup begins before it is done. Without the
   * copy nothing is changed, and the answer says why in words for the trader.
   */
  backUpBeforeChange<Result>(
    change: () => Result | Promise<Result>,
  ): Promise<{ ok: true; value: Result } | { ok: false; message: string }>;
};
