import { localDefaultSessions, type SessionTime } from '../../../shared/time/sessionTimes';
import { activePlatformZone } from '../../../shared/time/tradingDay';

/** The usual sessions of today, on the clock that trades are recorded on. */
export function usualSessions(): SessionTime[] {
  return localDefaultSessions(Date.now(), activePlatformZone());
}
