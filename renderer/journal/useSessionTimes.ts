import { useState } from 'react';
import { kestrune } from '../../bridge/client';
import type { SessionTime } from '../../shared/time/sessionTimes';
import { useLoaded } from '../kit/useLoaded';
import { usualSessions } from './sessionTimes/usualSessions';

/** The trader's sessions; the usual ones, on the platform's clock, until they are read. */
export function useSessionTimes(): readonly SessionTime[] {
  const [usual] = useState(() => usualSessions());
  return useLoaded(kestrune.getSessionTimes, []).value ?? usual;
}
