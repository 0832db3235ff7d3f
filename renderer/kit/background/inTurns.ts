import type { InParts } from '../../../shared/values/inParts';
import { nextTurn } from './nextTurn';

/** Short enough that clicks, keys and drawings come in between as if nothing else were under way. */
const TURN_MS = 25;
/** One calculation may follow another in the same turn. */
let begun = 0;

/** Works something out while the window stays in use. Once the signal has ended it, no answer comes any more. */
export async function inTurns<Result>(work: InParts<Result>, signal: AbortSignal): Promise<Result> {
  for (;;) {
    const { done, value } = work.next();
    if (done) return value;
    if (performance.now() - begun < TURN_MS) continue;
    await nextTurn();
    if (signal.aborted) await new Promise(() => {});
    begun = performance.now();
  }
}
