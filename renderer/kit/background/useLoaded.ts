import { useCallback, useEffect, useRef, useState } from 'react';

export type Loaded<Value> = {
  /** Null until the first answer. */
  value: Value | null;
  /** The latest load failed, so that the value may be old, or missing. */
  failed: boolean;
  /** Asks once more; the value stays until the answer. */
  reload: () => void;
  /** Puts in what the back end answered to an edit. */
  setValue: (value: Value) => void;
};

/**
 * Asks for something as soon as it is shown and whenever a dependency changes, and passes over late answers. The old
 * value stays meanwhile: a component that shows another record is to be made anew, with a `key`.
 */
export function useLoaded<Value>(load: () => Promise<Value>, dependencies: readonly unknown[]): Loaded<Value> {
  const [state, setState] = useState<{ value: Value | null; failed: boolean }>({ value: null, failed: false });
  const [asked, setAsked] = useState(0);
  const edited = useRef(false);
  const reload = useCallback(() => setAsked((times) => times + 1), []);
  const setValue = useCallback((value: Value) => {
    edited.current = true;
    setState({ value, failed: false });
  }, []);

  // biome-ignore lint/correctness/useExhaustiveDependencies: the caller names what asks for a new load
  useEffect(() => {
    let latest = true;
    edited.current = false;
    load().then(
      (value) => {
        if (!latest) return;
        // Read before the edit, perhaps: what it says of the rest is asked for again.
        if (edited.current) reload();
        else setState({ value, failed: false });
      },
      () => {
        if (latest) setState(({ value }) => ({ value, failed: true }));
      },
    );
    return () => {
      latest = false;
    };
  }, [asked, ...dependencies]);

  return { ...state, reload, setValue };
}
