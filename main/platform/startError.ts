/** What keeps the program from starting, in one sentence for the trader; the cause is for the log. */
export class StartError extends Error {
  override name = 'StartError';
}
