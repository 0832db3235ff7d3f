import { useCallback, useEffect, useMemo, useRef } from 'react';
import { useLoaded } from '../../kit/useLoaded';

const NONE: readonly string[] = [];

/**
 * The days, or weeks, that hold a record, and how to read them again. `onChange` runs with every reading, so that a
 * page can read what it shows of the records.
 */
export function useNoted(list: () => Promise<string[]>, onChange: (() => void) | undefined) {
  const { value, reload } = useLoaded(list, []);
  const noted = useMemo<ReadonlySet<string>>(() => new Set(value ?? NONE), [value]);

  const latest = useRef(onChange);
  useEffect(() => {
    latest.current = onChange;
  });
  useEffect(() => latest.current?.(), []);

  const readAgain = useCallback(() => {
    reload();
    latest.current?.();
  }, [reload]);
  return [noted, readAgain] as const;
}
