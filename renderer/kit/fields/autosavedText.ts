export const SAVE_DELAY_MS = 600;
/** As long as the typing goes on without a pause: the system may end the window at any moment, without a last word. */
export const MAX_SAVE_DELAY_MS = 2000;

export type SaveStatus = 'saved' | 'unsaved' | 'saving' | 'failed';

/** Finishes when the text is stored and fails when it isn't. */
export type SaveText = (text: string) => Promise<unknown>;

type TextState = { text: string; status: SaveStatus };

/** A text of one record that saves itself, shared by every box that shows it. */
export type AutosavedText = {
  read: () => TextState;
  subscribe: (listener: () => void) => () => void;
  change: (text: string) => void;
  /** Saves now if there is something to save. */
  flush: () => void;
  /** The newest way to save it. */
  saveWith: (save: SaveText) => void;
  /** Tells what the record holds now. */
  take: (stored: string) => void;
  /** A box shows the text, until the answer is called. */
  open: () => () => void;
  /** The page ends: sends what isn't known to be stored. */
  sendLast: () => void;
};

const texts = new Map<string, AutosavedText>();

// Nothing waits for the answers, so the window goes on closing.
globalThis.addEventListener?.('pagehide', () => {
  for (const text of texts.values()) text.sendLast();
});

/** Saves whatever isn't stored yet, such as what was refused. */
export function saveTexts(): void {
  for (const text of texts.values()) text.flush();
}

/**
 * The text that goes by this key. As long as it is being typed, saved or was refused, a new box begins with it and not
 * with what the record held.
 */
export function autosavedText(key: string, stored: string): AutosavedText {
  const known = texts.get(key);
  if (known) return known;
  // Known from now on, not only once its box stands: two boxes may be drawn at the same time.
  const fresh = createText(key, stored);
  texts.set(key, fresh);
  return fresh;
}

function createText(key: string, initial: string): AutosavedText {
  let state: TextState = { text: initial, status: 'saved' };
  let stored = initial;
  /** What the record was last said to hold. Saying it again is no news, and may be older than the last save. */
  let told = initial;
  /** The number of the save that `stored` comes from. */
  let storedBy = 0;
  let sent = { number: 0, text: initial, isRunning: false };
  let running = 0;
  let save: SaveText | undefined;
  let pause: ReturnType<typeof setTimeout> | undefined;
  let limit: ReturnType<typeof setTimeout> | undefined;
  let boxes = 0;
  const listeners = new Set<() => void>();

  function show(next: Partial<TextState>): void {
    state = { ...state, ...next };
    // The browser gives a page that closes half a second, however busy it is, but waits until this is heard. It would wait
    // for ever for a page that hangs, so nothing listens once the text is safe.
    if (state.status === 'saved') globalThis.removeEventListener?.('beforeunload', flush);
    else globalThis.addEventListener?.('beforeunload', flush);
    for (const listener of listeners) listener();
  }

  function stopWaiting(): void {
    clearTimeout(pause);
    clearTimeout(limit);
    limit = undefined;
  }

  function flush(): void {
    stopWaiting();
    if (state.text !== (sent.isRunning ? sent.text : stored)) void send();
    else if (sent.isRunning) show({ status: 'saving' });
    else if (state.status !== 'saved') show({ status: 'saved' });
  }

  async function send(): Promise<void> {
    if (!save) return;
    const own = { number: sent.number + 1, text: state.text, isRunning: true };
    sent = own;
    running += 1;
    show({ status: 'saving' });
    try {
      await save(own.text);
      // An older save may be answered after a newer one.
      if (own.number > storedBy) [stored, storedBy] = [own.text, own.number];
      own.isRunning = false;
      if (own === sent) show({ status: state.text === own.text ? 'saved' : 'unsaved' });
    } catch (error) {
      console.error('Saving failed', error);
      own.isRunning = false;
      if (own === sent) show({ status: 'failed' });
      // No box is left to say so.
      if (boxes === 0) throw error;
    } finally {
      running -= 1;
      forgetWhenDone();
    }
  }

  function forgetWhenDone(): void {
    if (boxes > 0 || running > 0 || state.text !== stored) return;
    texts.delete(key);
  }

  const self: AutosavedText = {
    read: () => state,
    subscribe(listener) {
      listeners.add(listener);
      return () => listeners.delete(listener);
    },
    change(text) {
      show({ text, status: 'unsaved' });
      clearTimeout(pause);
      pause = setTimeout(flush, SAVE_DELAY_MS);
      limit ??= setTimeout(flush, MAX_SAVE_DELAY_MS);
    },
    flush,
    saveWith(next) {
      save = next;
    },
    take(text) {
      if (text === told) return;
      told = text;
      if (running > 0 || text === stored) return;
      const isUntouched = state.text === stored;
      stored = text;
      if (isUntouched) show({ text, status: 'saved' });
    },
    open() {
      boxes += 1;
      texts.set(key, self);
      return () => {
        boxes -= 1;
        flush();
        forgetWhenDone();
      };
    },
    sendLast() {
      stopWaiting();
      // Also what is on its way: such a request may be lost with the page.
      if (state.text !== stored) void send();
    },
  };
  return self;
}
