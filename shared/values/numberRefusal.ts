const FOREIGN = /^(?=.*\d)(?=.*[.,'])[\d.,'\s$%R+-]+$/i;

/**
 * What to say of a refused text: `problem`, or how to write it when only its commas, points or apostrophes keep it from
 * being a number. `read` is the number that was made out of it, if any.
 */
export function numberRefusal(text: string, read: number | null | undefined, problem: string): string {
  return !Number.isFinite(read) && FOREIGN.test(text) ? 'Write numbers as in 6,000.25.' : problem;
}
