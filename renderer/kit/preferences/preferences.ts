import { useCallback, useEffect, useRef, useState } from 'react';

/** Window event that tells every view of a preference about its new value. */
export const PREFERENCE_EVENT = 'kestrune-preference';

type PreferenceChange = { key: string; json: string };
type Check<T> = (value: unknown) => value is T;
type Upgrade = (stored: unknown) => unknown;
type SetPreference<T> = (next: T | ((current: T) => T)) => void;

const unchanged: Upgrade = (stored) => stored;

/** Reads a preference once; anything missing, damaged or outdated reads as the default. */
export function readPersistentState<T>(key: string, defaultValue: T, check: Check<T>, upgrade = unchanged): T {
  try {
    const json = window.localStorage.getItem(key);
    if (json === null) return defaultValue;
    const value = upgrade(JSON.parse(json));
    return check(value) ? value : defaultValue;
  } catch {
    return defaultValue;
  }
}

/** Stores a preference and brings every view of it in step. */
export function writePersistentState<T>(key: string, value: T): void {
  const json = JSON.stringify(value);
  try {
    window.localStorage.setItem(key, json);
  } catch {
    // The choice still holds in this window; only the next start won't know it.
  }
  const detail: PreferenceChange = { key, json };
  window.dispatchEvent(new CustomEvent(PREFERENCE_EVENT, { detail }));
}

/** A preference as state: stored at every change, and in step with every other view of its key. */
export function usePersistentState<T>(
  key: string,
  defaultValue: T,
  check: Check<T>,
  upgrade = unchanged,
): [T, SetPreference<T>] {
  const [value, setValue] = useState(() => readPersistentState(key, defaultValue, check, upgrade));
  // Ahead of the drawn value between a change and the next drawing.
  const current = useRef(value);
  const rules = useRef({ check, upgrade });
  rules.current = { check, upgrade };

  const show = useCallback((next: T) => {
    current.current = next;
    setValue(() => next);
  }, []);
  // Told at once, not when it is drawn: by then another view may hold a later change, which this one would take back.
  const set = useCallback<SetPreference<T>>(
    (next) => {
      show(next instanceof Function ? next(current.current) : next);
      writePersistentState(key, current.current);
    },
    [key, show],
  );

  useEffect(() => {
    const follow = (event: Event): void => {
      if (!(event instanceof CustomEvent)) return;
      const change: PreferenceChange = event.detail;
      if (change.key !== key || change.json === JSON.stringify(current.current)) return;
      const heard = readAnnounced(change.json, rules.current.check, rules.current.upgrade);
      if (heard !== null) show(heard.value);
    };
    window.addEventListener(PREFERENCE_EVENT, follow);
    // It may have changed since this view was first drawn. What had to be repaired is stored so.
    const { check, upgrade } = rules.current;
    writePersistentState(key, readPersistentState(key, current.current, check, upgrade));
    return () => window.removeEventListener(PREFERENCE_EVENT, follow);
  }, [key, show]);

  return [value, set];
}

/** The check of a preference that is on or off. */
export function isBoolean(value: unknown): value is boolean {
  return typeof value === 'boolean';
}

function readAnnounced<T>(json: string, check: Check<T>, upgrade: Upgrade): { value: T } | null {
  try {
    const value = upgrade(JSON.parse(json));
    return check(value) ? { value } : null;
  } catch {
    return null;
  }
}
