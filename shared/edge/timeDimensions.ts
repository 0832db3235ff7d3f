import { entryMinute, entryWeekday } from '../time/entryTime';
import { inRange } from '../time/inRange';
import { MONTH_NAMES, monthPlace } from '../time/months';
import { sessionMinute } from '../time/sessionMinute';
import type { SessionTime } from '../time/sessionTimes';
import { DAY_MINUTES, entryDay } from '../time/tradingDay';
import { WEEKDAY_NAMES } from '../time/weekdays';
import { marketOf } from '../trades/symbolGrouping';
import type { StoredTrade } from '../trades/trade';
import type { Dimension } from './dimension';
import { tradeOfDay } from './tradeOfDay';

export const TRADE_OF_DAY = 'tradeOfDay';
const MIN_WEEKDAY_WEEKS = 10;

const HOUR_LABELS = Array.from({ length: 24 }, (_, hour) => hourLabel(hour));
const PLACE_LABELS = [1, 2, 3, 4, 5].map((place) => nthLabel(place));
const [SUNDAY, ...WORKDAYS] = WEEKDAY_NAMES;

// Every trade is asked for its keys again and again: they are made once.
const alone = (keys: readonly string[]) => keys.map((key) => [key]);
const WEEKDAY_KEYS = alone(WEEKDAY_NAMES);
const HOUR_KEYS = alone(HOUR_LABELS);
const PLACE_KEYS = alone(PLACE_LABELS);
const MONTH_KEYS = alone(MONTH_NAMES);
const [LONG, SHORT] = [['Long'], ['Short']];
const NONE: readonly string[] = [];

/** When and how the trades were made. A trade's place in its day is counted among the given ones. */
export function timeDimensions(trades: readonly StoredTrade[], sessions: readonly SessionTime[]): Dimension[] {
  const places = tradeOfDay(trades);
  const minuteOf = sessionMinute(sessions);
  const sessionKeys = Array.from({ length: DAY_MINUTES }, (_, minute) =>
    sessions.filter((session) => inRange(minute, session)).map(({ label }) => label),
  );
  return [
    {
      id: 'weekday',
      title: 'Weekday',
      keysOf: (trade) => WEEKDAY_KEYS[entryWeekday(trade)] ?? NONE,
      order: [...WORKDAYS, SUNDAY],
      minWeeks: MIN_WEEKDAY_WEEKS,
    },
    {
      id: 'session',
      title: 'Session time',
      keysOf: (trade) => sessionKeys[minuteOf(trade)] ?? NONE,
      order: sessions.map(({ label }) => label),
    },
    {
      id: 'hour',
      title: 'Hour of entry',
      keysOf: (trade) => HOUR_KEYS[Math.floor(entryMinute(trade) / 60)] ?? NONE,
      order: HOUR_LABELS,
    },
    {
      id: TRADE_OF_DAY,
      title: 'Trade of the day',
      keysOf: ({ id }) => PLACE_KEYS[Math.min(places.get(id) ?? 1, PLACE_KEYS.length) - 1] ?? NONE,
      order: PLACE_LABELS,
      // Nobody can take only the 4th trade of a day. How many are worth taking, a day's limit tells.
      suggests: () => false,
    },
    {
      id: 'month',
      title: 'Month of the year',
      keysOf: (trade) => MONTH_KEYS[monthPlace(entryDay(trade))] ?? NONE,
      order: MONTH_NAMES,
      seasonal: true,
    },
    { id: 'side', title: 'Side', keysOf: ({ direction }) => (direction === 'long' ? LONG : SHORT) },
    {
      id: 'symbol',
      title: 'Symbol',
      keysOf: ({ symbol }) => [marketOf(symbol)],
      // A rule may name a micro that counts under its full-size market today: it means the micro alone.
      testFor: (key) => (trade) => trade.symbol === key || marketOf(trade.symbol) === key,
    },
  ];
}

/** "09:00–10:00", whatever time format is shown elsewhere: it is a stored key. */
function hourLabel(hour: number): string {
  const full = (hour: number) => `${String(hour % 24).padStart(2, '0')}:00`;
  return `${full(hour)}–${full(hour + 1)}`;
}

/** "1st", and "5th or later" from the cap on. */
function nthLabel(place: number, cap = 5): string {
  if (place >= cap) return `${cap}th or later`;
  return `${place}${['st', 'nd', 'rd'][place - 1] ?? 'th'}`;
}
