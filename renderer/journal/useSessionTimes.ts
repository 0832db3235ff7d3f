import { useState } from 'react';
import { kestrune } from '../../bridge/client';
import { localDefaultSessions, type SessionTime } from '../../shared/time/sessionTimes';
import { useLoaded } from '../kit/useLoaded';

/** The trader's sessions; the usual ones, on this computer's clock, until they are read. */
export function useSessionTimes(): readonly SessionTime[] {
  const [usual] = useState(() => localDefaultSessions(Date.now()));
  return useLoaded(kestrune.getSessionTimes, []).value ?? usual;
}
