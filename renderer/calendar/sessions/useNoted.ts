import { useCallback, useEffect, useMemo, useRef } from 'react';
import { useLoaded } from '../../kit/background/useLoaded';

const NONE: readonly string[] = [];

/** The days, or weeks, that hold a record, and what to call after a change of them; the page's `onChange` runs too. */
export function useNoted(list: () => Promise<string[]>, onChange: (() => void) | undefined) {
  const { value, reload } = useLoaded(list, []);
  const noted = useMemo<ReadonlySet<string>>(() => new Set(value ?? NONE), [value]);

  const latest = useRef(onChange);
  useEffect(() => {
    latest.current = onChange;
  });

  const readAgain = useCallback(() => {
    reload();
    latest.current?.();
  }, [reload]);
  return [noted, readAgain] as const;
}
