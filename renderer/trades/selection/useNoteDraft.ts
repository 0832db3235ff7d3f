import { useSyncExternalStore } from 'react';

let draft = '';
const listeners = new Set<() => void>();

/** The note for ticked trades that is being written: it waits, whatever closes its form, until it is added or called off. */
export function useNoteDraft(): [draft: string, write: (text: string) => void] {
  return [useSyncExternalStore(watch, () => draft), write];
}

function write(text: string): void {
  draft = text;
  for (const listener of listeners) listener();
}

function watch(listener: () => void): () => void {
  listeners.add(listener);
  return () => listeners.delete(listener);
}
