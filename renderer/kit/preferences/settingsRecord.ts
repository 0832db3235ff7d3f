export type ShownRecord<Value> = {
  /** What was last answered with every change since; null until the first answer. */
  value: Value | null;
  /** The latest load failed. */
  failed: boolean;
  /** It shows changes that the journal doesn't hold yet. */
  saving: boolean;
};

/**
 * A settings record of the journal that is saved whole, however small the change. It lives longer than the card that
 * shows it: a change still under way when the trader leaves the card must count when the card comes back.
 */
export type SettingsRecord<Value> = {
  load: () => Promise<void>;
  /** Shows the change at once and saves it. When the save is refused, what was last answered shows again. */
  change: (edit: (now: Value) => Value) => Promise<void>;
  /** Puts in what another operation answered. */
  take: (answer: Value) => void;
  shown: () => ShownRecord<Value>;
  watch: (listener: () => void) => () => void;
};

/** `save` also gets the record before the change, for a back end that takes each field by an operation of its own. */
export function settingsRecord<Value>(
  ask: () => Promise<Value>,
  save: (value: Value, before: Value) => Promise<Value>,
): SettingsRecord<Value> {
  const listeners = new Set<() => void>();
  let answered: Value | null = null;
  let edits: ((now: Value) => Value)[] = [];
  let shown: ShownRecord<Value> = { value: null, failed: false, saving: false };
  let last: Promise<unknown> = Promise.resolve();
  let isLeaving = false;

  const show = (failed = shown.failed) => {
    let value = answered;
    for (const edit of edits) if (value !== null) value = edit(value);
    shown = { value, failed, saving: edits.length > 0 };
    for (const listener of listeners) listener();
  };
  const take = (answer: Value) => {
    answered = answer;
    show(false);
  };
  // One request at a time: each save is the whole record, built on the answer to the one before.
  const inTurn = (step: () => Promise<void>): Promise<void> => {
    const done = last.then(() => (isLeaving ? undefined : step()));
    last = done.catch(() => {});
    return done;
  };
  const saveAtOnce = async (edit: (now: Value) => Value) => {
    if (answered === null) return;
    const before = answered;
    answered = edit(before);
    await save(answered, before);
  };
  // No answer comes to a page that ends, so nothing may wait for one.
  globalThis.addEventListener?.('pagehide', () => {
    isLeaving = true;
    for (const edit of edits) void saveAtOnce(edit);
  });

  return {
    load: () => inTurn(() => ask().then(take, () => show(true))),
    change(edit) {
      if (isLeaving) return saveAtOnce(edit);
      edits.push(edit);
      show();
      return inTurn(async () => {
        try {
          if (answered !== null) answered = await save(edit(answered), answered);
        } finally {
          edits = edits.filter((other) => other !== edit);
          show();
        }
      });
    },
    take,
    shown: () => shown,
    watch(listener) {
      listeners.add(listener);
      return () => listeners.delete(listener);
    },
  };
}
