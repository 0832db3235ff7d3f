/*
 * Reads and saves the trading sessions as one setting, with the usual sessions worked out from the
 * date and the platform's zone whenever no valid list is stored.
 */
import {
  haveSameTimes,
  isSessions,
  keptOnLocalClock,
  localDefaultSessions,
  type SessionTime,
} from '../../shared/time/sessionTimes';
import type { Journal } from './database';
import { platformZone } from './platformZone';
import { readSetting, writeSetting } from './settings';

export function getSessionTimes(journal: Journal, now = new Date()): SessionTime[] {
  const stored = readSetting(journal, 'sessions');
  return isSessions(stored) ? stored : localDefaultSessions(now.getTime(), platformZone(journal));
}

/** Null, or the usual ones themselves, removes those stored: they keep to New York's clock again. */
export function setSessionTimes(journal: Journal, sessions: SessionTime[] | null, now = new Date()): void {
  const zone = platformZone(journal);
  const kept = (list: SessionTime[]) => keptOnLocalClock(list, now.getTime(), zone);
  const usual = localDefaultSessions(now.getTime(), zone);
  // The usual times count in either form, those of today and those of most of the year. In London
  // on 20 March, New York AM may start at 810 or 870, and both clear the setting.
  if (sessions === null || haveSameTimes(sessions, usual) || haveSameTimes(sessions, kept(usual))) {
    journal.prepare('DELETE FROM app_settings WHERE key = ?').run('sessions');
  } else {
    writeSetting(journal, 'sessions', kept(sessions));
  }
}
