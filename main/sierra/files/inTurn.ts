import { parse } from 'node:path';
import { slowFileWork } from '../../platform/endProcess';

/** By drive: the work that was asked for last. */
const turns = new Map<string, Promise<unknown>>();

/**
 * Works in a folder that may not answer for long, as on a PC that sleeps, without keeping the program waiting. What
 * concerns one drive comes one after another: the few threads that wait for files must not all hang with it. Only
 * short work has a line of its own, so that it needn't wait for a long file to be read.
 */
export function inTurn<Result>(
  folder: string,
  work: () => Promise<Result>,
  length: 'long' | 'short' = 'long',
): Promise<Result> {
  const line = `${length} ${driveOf(folder)}`;
  const turn = slowFileWork((turns.get(line) ?? Promise.resolve()).then(work, work));
  turns.set(line, turn);
  return turn;
}

function driveOf(folder: string): string {
  const { root } = parse(folder);
  // Other systems than Windows put every drive under one root.
  return root === '/' ? folder : root.toLowerCase();
}
