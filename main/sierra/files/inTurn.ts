import { parse } from 'node:path';

/** By drive: the work that was asked for last. */
const turns = new Map<string, Promise<unknown>>();

/**
 * Works in a folder that may not answer for long, as on a PC that sleeps, without keeping the program waiting. What
 * concerns one drive comes one after another: the few threads that wait for files must not all hang with it.
 */
export function inTurn<Result>(folder: string, work: () => Promise<Result>): Promise<Result> {
  const drive = driveOf(folder);
  const turn = (turns.get(drive) ?? Promise.resolve()).then(work, work);
  turns.set(drive, turn);
  return turn;
}

function driveOf(folder: string): string {
  const { root } = parse(folder);
  // Other systems than Windows put every drive under one root.
  return root === '/' ? folder : root.toLowerCase();
}
