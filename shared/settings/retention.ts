import { isOneOf, isRecord, isWholeNumber } from '../values/checks';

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

function waitOf({ amount, unit }: RetentionSettings): number {
  return amount * UNIT_MS[unit];
}
