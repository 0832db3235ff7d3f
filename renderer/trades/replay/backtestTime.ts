import { addDays, tradingDayOf } from '../../../shared/time/tradingDay';
import type { StoredTrade } from '../../../shared/trades/trade';

/** A clock time HH:MM:SS; empty while each day's backtest starts at a time of its own. */
export function isClockTime(value: unknown): value is string {
  return typeof value === 'string' && /^(([01]\d|2[0-3]):[0-5]\d:[0-5]\d)?$/.test(value);
}

/** Where the backtest of a trading day starts: at the time remembered, or else with its first trade. */
export function backtestStart(day: string, trades: readonly StoredTrade[], remembered: string): string {
  const first = firstEntered(trades);
  if (remembered === '' && first) return first.entryTime.slice(0, 19);
  const time = remembered || '09:30:00';
  // A trading day may begin on the evening before, or end after midnight.
  const date = [day, addDays(day, -1), addDays(day, 1)].find((near) => tradingDayOf(`${near}T${time}`) === day);
  return `${date ?? day}T${time}`;
}

/** What to remember once a time was chosen: taking the proposal changes nothing, and the day's own is no choice. */
export function rememberedTime(time: string, day: string, trades: readonly StoredTrade[], before: string): string {
  const proposesIt = (remembered: string) => backtestStart(day, trades, remembered).endsWith(time);
  return [before, ''].find(proposesIt) ?? time;
}

export function firstEntered(trades: readonly StoredTrade[]): StoredTrade | undefined {
  return trades.reduce<StoredTrade | undefined>(
    (first, trade) => (first && first.entryTime <= trade.entryTime ? first : trade),
    undefined,
  );
}
