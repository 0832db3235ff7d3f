/** Hands results on in the order in which they were asked for, however long each takes; a failed one holds up none. */
export function inOrder(): <Value>(result: Promise<Value>) => Promise<Value> {
  let last: Promise<void> = Promise.resolve();
  return async (result) => {
    const before = last;
    const settled = result.then(ignore, ignore);
    last = before.then(() => settled);
    await before;
    return result;
  };
}

function ignore(): void {}
