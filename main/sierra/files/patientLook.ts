import { inTurn } from './inTurn';

const PATIENCE_MS = 1000;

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
    const begun = inTurn(folder, () => look(folder)).finally(() => looks.delete(folder));
    looks.set(folder, begun);
    return begun;
  };
  return async (folder) => {
    let timer: NodeJS.Timeout | undefined;
    const tired = new Promise<Result>((resolve) => {
      timer = setTimeout(() => resolve(unanswered), PATIENCE_MS);
    });
    return Promise.race([looks.get(folder) ?? begin(folder), tired]).finally(() => clearTimeout(timer));
  };
}
