import { useState } from 'react';

/** Follows a value while it may, and holds the last one until then. */
export function useFollowed<Value>(value: Value, mayFollow: boolean): Value | null {
  const [held, setHeld] = useState<Value | null>(null);
  if (!mayFollow || held === value) return held;
  setHeld(() => value);
  return value;
}
