import { isTimeZone, PC_ZONE } from '../../../shared/time/zoneTime';
import { isRecord } from '../../../shared/values/checks';
import { parseJson } from '../../../shared/values/parseJson';
import type { Journal } from '../database';

/** Notes on the companion study's trades in which time zone their times were written: the platform's, as set until now. */
export function nameStudyZones(journal: Journal): void {
  const text = journal.prepare<[], string>("SELECT value FROM app_settings WHERE key = 'tradingDay'").pluck().get();
  const stored = text === undefined ? undefined : parseJson(text);
  const zone = isRecord(stored) && isTimeZone(stored.platformZone) ? stored.platformZone : PC_ZONE;
  journal.prepare("UPDATE trades SET time_zone = ? WHERE source_file = 'Sierra Chart study'").run(zone);
  journal.prepare('UPDATE removed_trades SET time_zone = ? WHERE from_study = 1').run(zone);
}
