import { type SetStateAction, useSyncExternalStore } from 'react';

let draft = '';
const listeners = new Set<() => void>();

/** The note for ticked trades that is being written: it waits, whatever closes its form, until it is added or called off. */
export function useNoteDraft(): [draft: string, write: (change: SetStateAction<string>) => void] {
  return [useSyncExternalStore(watch, () => draft), write];
}

function write(change: SetStateAction<string>): void {
  draft = typeof change === 'string' ? change : change(draft);
  for (const listener of listeners) listener();
}

function watch(listener: () => void): () => void {
  listeners.add(listener);
  return () => listeners.delete(listener);
}
