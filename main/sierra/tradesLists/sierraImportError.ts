/** A Trades list that can't be read; the message is written for the trader. */
export class SierraImportError extends Error {
  override readonly name = 'SierraImportError';
}
