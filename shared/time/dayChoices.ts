import { FUTURES_DAY_START, type TradingDaySettings, weekdayOf } from './tradingDay';
import { instantOf, localTimeInZone, MARKET_ZONE } from './zoneTime';

export type DayStart = Pick<TradingDaySettings, 'startMinute' | 'startZone'>;

/** When a trading day starts, by each way of counting that the setup offers. */
export const DAY_CHOICES = {
  local: { startMinute: 0, startZone: 'platform' },
  futures: { startMinute: FUTURES_DAY_START, startZone: 'market' },
} as const satisfies Record<string, DayStart>;

export type DayChoice = keyof typeof DAY_CHOICES;

/** Any Friday in winter, when New York's afternoon comes latest on the clocks of the east. */
const FRIDAY_CLOSE = instantOf('2026-01-09T16:00', MARKET_ZONE);

/** Where Friday's US trades are recorded on Saturday, their date would hide them with the calendar's weekends. */
export function recommendedDay(platformZone: string): DayChoice {
  return weekdayOf(localTimeInZone(FRIDAY_CLOSE, platformZone).slice(0, 10)) === 6 ? 'futures' : 'local';
}

export function isSameStart(a: DayStart, b: DayStart): boolean {
  return a.startMinute === b.startMinute && a.startZone === b.startZone;
}
