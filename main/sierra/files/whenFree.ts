import { pause } from './pause';
import { isFileError, isNotFound } from './readTextFile';

const STEP_MS = 250;

/** Does something with a file, and tries again for a while when another program has it open. */
export async function whenFree<Result>(work: () => Result | Promise<Result>, patienceMs: number): Promise<Result> {
  for (let waited = 0; ; waited += STEP_MS) {
    try {
      return await work();
    } catch (error) {
      if (waited >= patienceMs || !isFileError(error) || isNotFound(error)) throw error;
    }
    await pause(STEP_MS);
  }
}
