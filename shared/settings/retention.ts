import { isOneOf, isRecord, isText, isWholeNumber } from '../values/checks';

/** The length of each unit; a day is 24 hours whatever the calendar. */
const UNIT_MS = { minutes: 60_000, hours: 3_600_000, days: 86_400_000 };
export type RetentionUnit = keyof typeof UNIT_MS;

/** How long deleted items wait in the bin before they are removed for good. */
export type RetentionSettings = { enabled: boolean; amount: number; unit: RetentionUnit };

export const DEFAULT_RETENTION: RetentionSettings = { enabled: false, amount: 30, unit: 'days' };
export const MAX_RETENTION_AMOUNT = 9999;

export function isRetention(value: unknown): value is RetentionSettings {
  return (
    isRecord(value) &&
    typeof value.enabled === 'boolean' &&
    isWholeNumber(value.amount, 1, MAX_RETENTION_AMOUNT) &&
    isOneOf(value.unit, ['minutes', 'hours', 'days'])
  );
}

/** Items deleted before this instant are due; undefined while nothing is. */
export function retentionCutoff(now: Date, retention: RetentionSettings): Date | undefined {
  if (!retention.enabled) return undefined;
  return new Date(now.getTime() - waitOf(retention));
}

/** Whether a new setting removes something that the one in force would keep. */
export function removesSooner(next: RetentionSettings, now: RetentionSettings): boolean {
  return next.enabled && (!now.enabled || waitOf(next) < waitOf(now));
}

/** When the bin was last looked at, and since when at the latest everything in it waits: UTC instants. */
export type BinLook = { at: string; since: string };

export function isBinLook(value: unknown): value is BinLook {
  return isRecord(value) && isText(value.at) && isText(value.since);
}

/** Clocks are put right by seconds all the time. */
const TOLERANCE_MS = 60_000;
/** For so long the program may be closed. One day more, and a clock that is a month ahead would empty the bin. */
const CLOSED_MS = 27 * UNIT_MS.days;

/**
 * The look to keep after another one; the last serves for an hour. Between two looks the clock can have been set: when
 * it went back, or on by more than the time to wait, nobody can tell any more how long something has waited. A holiday
 * between two looks is nothing special, however short that time is.
 */
export function nextLook(last: BinLook | null, now: Date, retention: RetentionSettings): BinLook {
  const at = now.toISOString();
  if (last === null) return { at, since: '' };
  const passed = now.getTime() - Date.parse(last.at);
  if (passed < -TOLERANCE_MS || passed > Math.max(waitOf(retention), CLOSED_MS)) return { at, since: at };
  return passed < UNIT_MS.hours ? last : { at, since: last.since };
}

function waitOf({ amount, unit }: RetentionSettings): number {
  return amount * UNIT_MS[unit];
}
