import { useState } from 'react';
import { kestrune } from '../../bridge/client';
import type { SessionTime } from '../../shared/time/sessionTimes';
import { useLoaded } from '../kit/background/useLoaded';
import { usualSessions } from './sessionTimes/usualSessions';

let lastRead: readonly SessionTime[] | undefined;

/** Groups and figures are remembered by this list: a copy would have them all worked out again. */
async function readSessionTimes(before: readonly SessionTime[]): Promise<readonly SessionTime[]> {
  const read = await kestrune.getSessionTimes();
  lastRead = JSON.stringify(read) === JSON.stringify(before) ? before : read;
  return lastRead;
}

/** The trader's sessions; until they are read those of the last time, or the usual ones on the platform's clock. */
export function useSessionTimes(): readonly SessionTime[] {
  const [before] = useState(() => lastRead ?? usualSessions());
  const { value } = useLoaded(() => readSessionTimes(before), []);
  return value ?? before;
}
