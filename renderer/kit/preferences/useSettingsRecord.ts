import { useCallback, useEffect, useRef, useSyncExternalStore } from 'react';
import type { SettingsRecord, ShownRecord } from './settingsRecord';

export type ShownSettings<Value> = ShownRecord<Value> &
  Pick<SettingsRecord<Value>, 'take'> & {
    /** The first answer is still to come. A card waits for it with all its rows, so that none jumps. */
    isWaiting: boolean;
    /** Asks once more, after a load that failed. */
    reload: () => Promise<void>;
    /** Changes the record and saves it. */
    change: (edit: (now: Value) => Value) => Promise<void>;
    /** Changes some of its fields and saves it. */
    set: (fields: Partial<Value>) => Promise<void>;
  };

/**
 * Shows a record that a card declares once with `settingsRecord`, as the journal holds it now, and changes it.
 * `onSaved` is called after each change that was stored.
 */
export function useSettingsRecord<Value>(record: SettingsRecord<Value>, onSaved?: () => void): ShownSettings<Value> {
  const shown = useSyncExternalStore(record.watch, record.shown);
  const saved = useRef(onSaved);
  saved.current = onSaved;

  useEffect(() => void record.load(), [record]);

  const change = useCallback(
    async (edit: (now: Value) => Value) => {
      await record.change(edit);
      saved.current?.();
    },
    [record],
  );
  const set = useCallback((fields: Partial<Value>) => change((now) => ({ ...now, ...fields })), [change]);
  const isWaiting = shown.value === null && !shown.failed;
  return { ...shown, isWaiting, change, set, take: record.take, reload: record.load };
}
