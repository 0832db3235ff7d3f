type Refusal = new (message: string) => Error;

/**
 * Runs an edit that the store may refuse. A refusal that the trader can read becomes an answer; any other error passes
 * through and fails the page's call.
 */
export function attempt(refusal: Refusal, work: () => void): { ok: true } | { ok: false; message: string } {
  try {
    work();
    return { ok: true };
  } catch (error) {
    if (error instanceof refusal) return { ok: false, message: error.message };
    throw error;
  }
}
