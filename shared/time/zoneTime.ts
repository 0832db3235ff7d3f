import { DAY_MS } from './days';

/** The exchange's clock. */
export const MARKET_ZONE = 'America/New_York';

const formatters = new Map<string, Intl.DateTimeFormat>();

/** Reads an instant as a zone's clock; kept for each zone, because making one is costly. */
function formatter(zone: string): Intl.DateTimeFormat {
  let known = formatters.get(zone);
  if (!known) {
    known = new Intl.DateTimeFormat('en-US', {
      timeZone: zone,
      hourCycle: 'h23',
      year: 'numeric',
      month: '2-digit',
      day: '2-digit',
      hour: '2-digit',
      minute: '2-digit',
      second: '2-digit',
    });
    formatters.set(zone, known);
  }
  return known;
}

export function isTimeZone(value: unknown): value is string {
  if (typeof value !== 'string' || value.length < 1 || value.length > 64) return false;
  try {
    formatter(value);
    return true;
  } catch {
    return false;
  }
}

/** This computer's own zone; UTC where the system gives it no name that can be used. */
export const PC_ZONE = usableZone(Intl.DateTimeFormat().resolvedOptions().timeZone);

export function usableZone(name: string | undefined): string {
  return isTimeZone(name) ? name : 'UTC';
}

/** A zone's clock at an instant, written as if it were UTC milliseconds; whole seconds. */
export function wallMs(instant: number, zone: string): number {
  const second = Math.floor(instant / 1000) * 1000;
  return second + offsetAt(second, zone);
}

const knownOffsets = new Map<string, Map<number, number>>();
const WEEK_THEN_DAY = [7, 1];

/**
 * A zone's distance from UTC. Reading a clock costs several microseconds, which adds up over a whole journal, so the
 * offset is remembered at the ends of each week and, in weeks when the clocks change, of each day. Only on the day of
 * the change is it read again. No zone has changed its clocks to and fro within such a week.
 */
function offsetAt(instant: number, zone: string): number {
  let offsets = knownOffsets.get(zone);
  if (!offsets) {
    offsets = new Map();
    knownOffsets.set(zone, offsets);
  }
  const day = Math.floor(instant / DAY_MS);
  for (const days of WEEK_THEN_DAY) {
    const start = Math.floor(day / days) * days;
    const offset = midnightOffset(start, zone, offsets);
    if (offset === midnightOffset(start + days, zone, offsets)) return offset;
  }
  return readOffset(instant, zone);
}

function midnightOffset(day: number, zone: string, offsets: Map<number, number>): number {
  const known = offsets.get(day);
  if (known !== undefined) return known;
  const offset = readOffset(day * DAY_MS, zone);
  offsets.set(day, offset);
  return offset;
}

function readOffset(instant: number, zone: string): number {
  const fields = { year: 0, month: 1, day: 1, hour: 0, minute: 0, second: 0 };
  for (const { type, value } of formatter(zone).formatToParts(instant)) {
    if (type in fields) fields[type as keyof typeof fields] = Number(value);
  }
  const { year, month, day, hour, minute, second } = fields;
  return Date.UTC(year, month - 1, day, hour % 24, minute, second) - instant;
}

const LOCAL_TIME = /^\d{4}-\d{2}-\d{2}T\d{2}:\d{2}(?::\d{2})?/;
const FRACTION = /^.{19}\.(\d+)/;

/** The instant of a time recorded in the zone, whole seconds; NaN when the text is no time. */
export function instantOf(local: string, zone: string): number {
  const wall = Date.parse(`${LOCAL_TIME.exec(local)?.[0]}Z`);
  if (Number.isNaN(wall)) return wall;
  // The offset at the guess settles the hours around a daylight-saving change.
  const guess = wall - (wallMs(wall, zone) - wall);
  return wall - (wallMs(guess, zone) - guess);
}

/** As `instantOf`, with the fraction of the second. */
export function instantInZone(local: string, zone: string): number {
  const fraction = FRACTION.exec(local)?.[1] ?? '0';
  // To the microsecond: 0.57 s must be 570 ms and not 569.99.
  return instantOf(local, zone) + Math.round(Number(`0.${fraction}`) * 1e6) / 1000;
}

/** An instant as the zone's clock records it: YYYY-MM-DDTHH:MM:SS.fff. */
export function localTimeInZone(instant: number, zone: string): string {
  const fraction = ((instant % 1000) + 1000) % 1000;
  return new Date(wallMs(instant - fraction, zone) + fraction).toISOString().slice(0, 23);
}
