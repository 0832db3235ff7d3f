let underWay = 0;

/** Work on files for whose end the program never waits: a drive may be slow, or no longer answer at all. */
export function slowFileWork<Result>(work: Promise<Result>): Promise<Result> {
  underWay += 1;
  return work.finally(() => {
    underWay -= 1;
  });
}

/** Ends the program, also amid such work, in which Node itself would finish the step that has begun. */
export function endProcess(): never {
  // The last of the listeners: others still have something to end.
  process.once('exit', () => underWay > 0 && process.kill(process.pid, 'SIGKILL'));
  process.exit(0);
}
