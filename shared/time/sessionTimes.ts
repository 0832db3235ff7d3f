import { isListOf, isRecord, isText, isWholeNumber } from '../values/checks';
import { inRange } from './inRange';
import { MARKET_ZONE, PC_ZONE, wallMs } from './zoneTime';

/** The minutes of a day. */
export const DAY = 24 * 60;

/** A named part of the day, in minutes of the platform's clock; it runs past midnight when `to` is below `from`. */
export type SessionTime = {
  label: string;
  from: number;
  to: number;
  /** How far one of the usual sessions was moved from New York's clock to the platform's; the trader's own have none. */
  ahead?: number;
};

/** In New York time. */
export const DEFAULT_SESSIONS: readonly SessionTime[] = [
  { label: 'Asia', from: 1080, to: 180 },
  { label: 'London', from: 180, to: 570 },
  { label: 'New York AM', from: 570, to: 720 },
  { label: 'New York PM', from: 720, to: 1020 },
];

const MAX_SESSIONS = 12;

export function isSessions(value: unknown): value is SessionTime[] {
  return isListOf(value, isSessionTime, MAX_SESSIONS, 1);
}

function isSessionTime(value: unknown): value is SessionTime {
  return (
    isRecord(value) &&
    isText(value.label, 40) &&
    value.label.trim() !== '' &&
    isWholeNumber(value.from, 0, DAY - 1) &&
    isWholeNumber(value.to, 0, DAY) &&
    value.from !== value.to % DAY
  );
}

/** Whether two sessions share a minute; those that only touch don't. */
export function overlaps(a: SessionTime, b: SessionTime): boolean {
  // Two ranges meet in a minute exactly when one begins inside the other.
  return inRange(a.from, b) || inRange(b.from, a);
}

/** Whether two lists hold the same sessions, however midnight is written at their end. */
export function haveSameTimes(a: readonly SessionTime[], b: readonly SessionTime[]): boolean {
  return (
    a.length === b.length &&
    a.every(({ label, from, to }, place) => {
      const other = b[place];
      return label === other?.label && from === other.from && to % DAY === other.to % DAY;
    })
  );
}

/** The default sessions on the platform's clock, which moves against New York's when either changes to summer time. */
export function localDefaultSessions(instant: number, zone = PC_ZONE): SessionTime[] {
  const ahead = newYorkToLocalShift(instant, zone);
  return DEFAULT_SESSIONS.map(({ label, from, to }) => ({
    label,
    from: intoDay(from + ahead),
    to: intoDay(to + ahead) || DAY,
    ahead,
  }));
}

/**
 * The sessions as they keep to the platform's clock once the trader has changed one. For a few weeks only one of the two
 * clocks is on summer time: the usual times among them are taken as they are for the rest of the year.
 */
export function keptOnLocalClock(sessions: readonly SessionTime[], instant: number, zone: string): SessionTime[] {
  const year = new Date(instant).getUTCFullYear();
  const inSummer = newYorkToLocalShift(Date.UTC(year, 6, 1), zone);
  const isUsual = inSummer === newYorkToLocalShift(Date.UTC(year, 0, 1), zone);
  const ahead = sessions.find((session) => session.ahead !== undefined)?.ahead ?? inSummer;
  const late = isUsual ? inSummer - ahead : 0;
  const usual = localDefaultSessions(instant, zone);
  return sessions.map(({ label, from, to }) => {
    const before = usual.find((session) => session.label === label);
    // A changed session may have kept one of its ends; a very short one would be turned round.
    const kept = (minute: number, was?: number) =>
      minute % DAY === was && intoDay(to - from) > late ? intoDay(minute + late) : minute;
    return { label, from: kept(from, before?.from), to: kept(to, before && before.to % DAY) || DAY };
  });
}

/** What a session goes back to: the trader's own keep to the platform's clock. */
export function usualTimesOf(session: SessionTime, instant: number, zone = PC_ZONE): SessionTime | undefined {
  if (session.ahead !== undefined) return session;
  const usual = keptOnLocalClock(localDefaultSessions(instant, zone), instant, zone);
  return usual.find(({ label }) => label === session.label);
}

/** How many minutes the zone's clock is ahead of New York's, from half a day behind to half a day ahead. */
function newYorkToLocalShift(instant: number, zone: string): number {
  return intoDay(minuteOfDay(instant, zone) - minuteOfDay(instant, MARKET_ZONE) + DAY / 2) - DAY / 2;
}

export function minuteOfDay(instant: number, zone: string): number {
  return intoDay(Math.floor(wallMs(instant, zone) / 60_000));
}

export function intoDay(minute: number): number {
  return ((minute % DAY) + DAY) % DAY;
}
