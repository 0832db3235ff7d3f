import { useCallback, useEffect, useState } from 'react';
import type { DatePreset } from '../../shared/trades/tradeFilter';
import { useDisplay } from '../kit/display/DisplayProvider';
import { localToday, lookingBackFrom, todayIn } from './localToday';

const MINUTE = 60_000;

/** The trading day of this moment, in a window left open overnight too. */
export function useToday(): string {
  return useRunning(localToday);
}

/** As `lookingBackFrom`, in a window left open too. */
export function useLookingBackFrom(): string {
  return useRunning(lookingBackFrom);
}

/** As `todayIn`, in a window left open too: the week changes at another hour than the day. */
export function useTodayIn(period: DatePreset): string {
  const { weekStart } = useDisplay();
  return useRunning(useCallback(() => todayIn(period, weekStart), [period, weekStart]));
}

function useRunning(read: () => string): string {
  const shown = read();
  const [, renew] = useState({});
  useEffect(() => {
    const timer = setInterval(() => read() !== shown && renew({}), MINUTE);
    return () => clearInterval(timer);
  }, [read, shown]);
  return shown;
}
