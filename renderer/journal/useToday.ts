import { useEffect, useState } from 'react';
import { localToday } from './localToday';

const MINUTE = 60_000;

/** The trading day of this moment, in a window left open overnight too. */
export function useToday(): string {
  const [, setKnown] = useState(localToday);
  useEffect(() => {
    const timer = setInterval(() => setKnown(localToday()), MINUTE);
    return () => clearInterval(timer);
  }, []);
  // Not the day that was known: the trading-day rules may have come since.
  return localToday();
}
