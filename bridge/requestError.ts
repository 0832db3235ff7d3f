/** A request that the back end couldn't carry out; `operation` is the member of the page object that was called. */
export class RequestError extends Error {
  constructor(
    readonly operation: string,
    cause: unknown,
  ) {
    super(cause instanceof Error ? cause.message : String(cause), { cause });
  }
}
