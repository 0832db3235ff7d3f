import { useEffect, useSyncExternalStore } from 'react';

type Shown<Work, Message> = {
  /** What is under way. */
  work: Work | null;
  /** What came of the last. */
  message: Message | null;
};

export type LongWork<Work, Message> = {
  shown: () => Shown<Work, Message>;
  show: (fields: Partial<Shown<Work, Message>>) => void;
  watch: (listener: () => void) => () => void;
};

/** What a card has under way, declared once: it goes on when the trader leaves the card, and still shows when he is back. */
export function longWork<Work, Message>(): LongWork<Work, Message> {
  const listeners = new Set<() => void>();
  let shown: Shown<Work, Message> = { work: null, message: null };
  return {
    shown: () => shown,
    show(fields) {
      shown = { ...shown, ...fields };
      for (const listener of listeners) listener();
    },
    watch(listener) {
      listeners.add(listener);
      return () => listeners.delete(listener);
    },
  };
}

export function useLongWork<Work, Message>({ shown, show, watch }: LongWork<Work, Message>): Shown<Work, Message> {
  // A message that was seen goes with the card.
  useEffect(() => () => show({ message: null }), [show]);
  return useSyncExternalStore(watch, shown);
}
