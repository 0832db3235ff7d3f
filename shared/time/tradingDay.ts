import type { StoredTrade } from '../trades/trade';
import { isOneOf, isRecord, isWholeNumber } from '../values/checks';
import { DAY_MS } from './days';
import { instantOf, isTimeZone, MARKET_ZONE, wallMs } from './zoneTime';

export const DAY_MINUTES = 1440;
const MINUTE_MS = 60_000;
/** The minute at which the exchange's evening session opens the next trading day, on its own clock. */
export const FUTURES_DAY_START = 18 * 60;

const START_ZONES = ['market', 'platform'] as const;

export type TradingDaySettings = {
  /** Minute of the day at which a trading day starts; 0 is midnight. */
  startMinute: number;
  /** Whose clock the start follows: New York time or the platform's own. */
  startZone: (typeof START_ZONES)[number];
  /** The zone in which the platform records times; empty means this computer's. */
  platformZone: string;
  sundayAsMonday: boolean;
};

export const DEFAULT_TRADING_DAY: TradingDaySettings = {
  startMinute: 0,
  startZone: 'platform',
  platformZone: '',
  sundayAsMonday: true,
};

export function isTradingDaySettings(value: unknown): value is TradingDaySettings {
  return (
    isRecord(value) &&
    isWholeNumber(value.startMinute, 0, DAY_MINUTES - 1) &&
    isOneOf(value.startZone, START_ZONES) &&
    (value.platformZone === '' || isTimeZone(value.platformZone)) &&
    typeof value.sundayAsMonday === 'boolean'
  );
}

/** The zone in which the platform records its times. */
export function platformZoneOf(settings: TradingDaySettings, pcZone: string): string {
  return settings.platformZone || pcZone;
}

type ActiveRules = { settings: TradingDaySettings; platformZone: string };

let active: ActiveRules | null = null;
/** By trade, since every statistic asks for the day of every trade. */
let entryDays = new WeakMap<object, string>();

/** Makes the rules active; it stores nothing. */
export function setTradingDay(settings: TradingDaySettings, pcZone: string): void {
  const platformZone = platformZoneOf(settings, pcZone);
  // The same rules come again with every load of the trade list; the days worked out under them still hold.
  if (active?.platformZone === platformZone && haveSameRules(active.settings, settings)) return;
  active = { settings: { ...settings }, platformZone };
  entryDays = new WeakMap();
}

function haveSameRules(a: TradingDaySettings, b: TradingDaySettings): boolean {
  return a.startMinute === b.startMinute && a.startZone === b.startZone && a.sundayAsMonday === b.sundayAsMonday;
}

/** The zone of the recorded times, as far as the rules are known. */
export function activePlatformZone(): string | undefined {
  return active?.platformZone;
}

/** Another object as soon as trades may fall on other days; null until the rules are known. */
export function activeTradingDay(): object | null {
  return active;
}

/** The trading day of a recorded time. */
export function tradingDayOf(local: string): string {
  const day = local.slice(0, 10);
  if (!active) return day;
  const { settings, platformZone } = active;
  const isOtherClock = settings.startZone === 'market' && platformZone !== MARKET_ZONE;
  const instant = isOtherClock ? instantOf(local, platformZone) : Number.NaN;
  if (Number.isNaN(instant)) return dayFrom(settings, day, minuteIn(local));
  const wall = wallMs(instant, MARKET_ZONE);
  return dayFrom(settings, isoDay(wall), minuteOfWall(wall));
}

/** Minute of the day that a recorded time shows. */
export function minuteIn(local: string): number {
  return (Number(local.slice(11, 13)) || 0) * 60 + (Number(local.slice(14, 16)) || 0);
}

function minuteOfWall(wall: number): number {
  return Math.floor((wall - Math.floor(wall / DAY_MS) * DAY_MS) / MINUTE_MS);
}

/** The trading day of a day and minute on the clock that the start follows. */
function dayFrom(settings: TradingDaySettings, day: string, minute: number): string {
  const start = settings.startMinute;
  let shift = 0;
  // An evening start opens tomorrow's day, a morning start leaves the hours before it in yesterday's.
  if (start >= DAY_MINUTES / 2) shift = minute >= start ? 1 : 0;
  else if (minute < start) shift = -1;
  if (settings.sundayAsMonday && (weekdayOf(day) + shift) % 7 === 0) shift += 1;
  return shift === 0 ? day : addDays(day, shift);
}

export function entryDay(trade: Pick<StoredTrade, 'entryTime'>): string {
  let day = entryDays.get(trade);
  if (day === undefined) {
    day = tradingDayOf(trade.entryTime);
    entryDays.set(trade, day);
  }
  return day;
}

/** The trading day of an instant, or null while no rules are active. */
export function tradingDayAt(instant: number): string | null {
  return active && dayAt(instant, active.settings, active.platformZone);
}

/**
 * The Sunday of an instant at which it counts as Monday though nothing can be traded yet, until the evening's session
 * opens; null at any other time.
 */
export function idleSundayAt(instant: number): string | null {
  if (!active?.settings.sundayAsMonday) return null;
  const day = dayAt(instant, { ...active.settings, sundayAsMonday: false }, active.platformZone);
  const isIdle = weekdayOf(day) === 0 && wallMs(instant, MARKET_ZONE) < Date.parse(day) + FUTURES_DAY_START * MINUTE_MS;
  return isIdle ? day : null;
}

function dayAt(instant: number, settings: TradingDaySettings, platformZone: string): string {
  const wall = wallMs(instant, settings.startZone === 'platform' ? platformZone : MARKET_ZONE);
  return dayFrom(settings, isoDay(wall), minuteOfWall(wall));
}

/** The next instant at which the start clock shows the start minute, weekends included. */
export function nextTradingDayStart(instant: number, settings: TradingDaySettings, pcZone: string): number {
  const zone = settings.startZone === 'market' ? MARKET_ZONE : platformZoneOf(settings, pcZone);
  const wall = wallMs(instant, zone);
  const start = Math.floor(wall / DAY_MS) * DAY_MS + settings.startMinute * MINUTE_MS;
  const next = start > wall ? start : start + DAY_MS;
  return instantOf(new Date(next).toISOString().slice(0, 19), zone);
}

const dayTexts = new Map<number, string>();

/** The day of a wall time; days are few and asked for often, so their texts are kept. */
export function isoDay(wall: number): string {
  const day = Math.floor(wall / DAY_MS);
  let text = dayTexts.get(day);
  if (text === undefined) {
    text = new Date(day * DAY_MS).toISOString().slice(0, 10);
    dayTexts.set(day, text);
  }
  return text;
}

/** The day moved by whole days; a text that is no day stays as it is. */
export function addDays(day: string, days: number): string {
  const start = Date.parse(day);
  return Number.isNaN(start) ? day : isoDay(start + days * DAY_MS);
}

const weekdays = new Map<string, number>();

/** 0 is Sunday. Kept like the texts of the days, since reading a date is costly. */
export function weekdayOf(day: string): number {
  let weekday = weekdays.get(day);
  if (weekday === undefined) {
    weekday = new Date(day).getUTCDay();
    weekdays.set(day, weekday);
  }
  return weekday;
}
