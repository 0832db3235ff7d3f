import { pause } from '../../platform/pause';
import { inTurn } from './inTurn';

const STEP_MS = 100;
const STEPS = 10;

/**
 * Makes a way of looking at folders that keeps nobody waiting: one that takes long is left unanswered. There is never
 * more than one such look at a folder under way.
 */
export function patientLook<Result>(
  look: (folder: string) => Promise<Result>,
  unanswered: Result,
): (folder: string) => Promise<Result> {
  const looks = new Map<string, Promise<Result>>();
  const begin = (folder: string) => {
    const begun = inTurn(folder, () => look(folder), 'short').finally(() => looks.delete(folder));
    looks.set(folder, begun);
    return begun;
  };
  return async (folder) => {
    let isAnswered = false;
    const answer = (looks.get(folder) ?? begin(folder)).finally(() => {
      isAnswered = true;
    });
    const patience = async () => {
      // In steps: while the program itself is busy, as with a long import, no folder can answer.
      for (let step = 0; step < STEPS && !isAnswered; step += 1) await pause(STEP_MS);
      return unanswered;
    };
    return Promise.race([answer, patience()]);
  };
}
