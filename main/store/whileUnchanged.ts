import type { Journal } from './database';
import { journalState } from './journalState';

/** For what takes long to read and is asked for often: it is read again only when the journal has changed since. */
export function whileUnchanged<Value>(journal: Journal, read: () => Value): () => Value {
  let last: { state: string; value: Value } | undefined;
  return () => {
    const state = journalState(journal);
    if (last?.state !== state) last = { state, value: read() };
    return last.value;
  };
}
