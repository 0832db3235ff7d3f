/** What an installer that tries a new version tells the trader of, by the number that the program ends with. */
export const EXIT_CODES = { failed: 1, driveFull: 20, journalHeld: 21, browserTooOld: 22 };

/** What keeps the program from starting, in one sentence for the trader; the cause is for the log. */
export class StartError extends Error {
  override name = 'StartError';
  readonly exitCode: number;

  constructor(
    message: string,
    { exitCode = EXIT_CODES.failed, ...options }: ErrorOptions & { exitCode?: number } = {},
  ) {
    super(message, options);
    this.exitCode = exitCode;
  }
}
