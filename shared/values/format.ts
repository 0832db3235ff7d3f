import { writeDate, writeTime } from '../time/dateFormat';
import { roundCents } from './money';

// Number formatters are made once and kept: making one costs far more than using it.
// The sign is that of what is shown: -0.004 is "$0.00".
const signDisplay = 'negative';
const dollars = { style: 'currency', currency: 'USD', signDisplay } as const;
const currency = new Intl.NumberFormat('en-US', dollars);
const wholeCurrency = new Intl.NumberFormat('en-US', { ...dollars, maximumFractionDigits: 0 });
const plain = new Intl.NumberFormat('en-US', { maximumFractionDigits: 2, signDisplay });
const prices = new Map<number, Intl.NumberFormat>();

// Half a cent is shown as sums are rounded: the formatter by itself would round that of a loss the other way.

export function formatCurrency(value: number): string {
  return currency.format(roundCents(value));
}

export function formatCurrencyWhole(value: number): string {
  return wholeCurrency.format(Math.round(value));
}

/** A price with the contract's decimals, and up to two more where an average needs them. */
export function formatPrice(value: number, decimals: number): string {
  let format = prices.get(decimals);
  if (!format) {
    format = new Intl.NumberFormat('en-US', { minimumFractionDigits: decimals, maximumFractionDigits: decimals + 2 });
    prices.set(decimals, format);
  }
  return format.format(value);
}

export function formatNumber(value: number): string {
  return plain.format(value);
}

export function formatPercent(fraction: number): string {
  return `${fixed(fraction * 100, 1)}%`;
}

export function wholePercent(fraction: number): string {
  return `${Math.round(fraction * 100)}%`;
}

export function formatRatio(value: number): string {
  return fixed(value, 2);
}

export function formatR(value: number): string {
  return `${roundCents(value).toFixed(2)}R`;
}

export function formatRShort(value: number): string {
  return `${Math.round(value * 10) / 10 + 0}R`;
}

/** So many decimals, and no sign before a zero. */
function fixed(value: number, decimals: number): string {
  return (Number(value.toFixed(decimals)) + 0).toFixed(decimals);
}

const KIB = 1024;
const MIB = KIB * 1024;
const GIB = MIB * 1024;

export function formatFileSize(bytes: number): string {
  if (bytes < MIB) return `${bytes > 0 ? Math.max(1, Math.round(bytes / KIB)) : 0} KB`;
  return bytes < GIB ? `${(bytes / MIB).toFixed(1)} MB` : `${(bytes / GIB).toFixed(2)} GB`;
}

/** The two largest units of a time span; what is smaller is dropped. */
export function formatDuration(seconds: number): string {
  const days = Math.floor(seconds / 86_400);
  const hours = Math.floor((seconds % 86_400) / 3600);
  const minutes = Math.floor((seconds % 3600) / 60);
  if (days > 0) return `${days}d ${hours}h`;
  if (hours > 0) return `${hours}h ${minutes}m`;
  return minutes > 0 ? `${minutes}m ${seconds % 60}s` : `${seconds % 60}s`;
}

// Texts that are no date or time are shown as they are.

export function formatDay(day: string): string {
  const [, year, month, date] = /^(\d{4})-(\d{2})-(\d{2})/.exec(day) ?? [];
  return year && month && date ? writeDate(year, month, date) : day;
}

export function formatDateTime(local: string): string {
  const [, year, month, day, hour, minute] = /^(\d{4})-(\d{2})-(\d{2})T(\d{2}):(\d{2})/.exec(local) ?? [];
  if (!year || !month || !day || !hour || !minute) return local;
  return `${writeDate(year, month, day)} ${writeTime(hour, minute)}`;
}

/** The time of day with seconds. */
export function formatTime(local: string): string {
  const [, hour, rest] = /T(\d{2}):(\d{2}:\d{2})/.exec(local) ?? [];
  return hour && rest ? writeTime(hour, rest) : local;
}

/** The day and the time of day with seconds. */
export function formatDayTime(local: string): string {
  return `${formatDay(local)} ${formatTime(local)}`;
}

/** The time of day with seconds, after its day where the trade was entered on another one. */
export function formatExitTime(exitTime: string, entryTime: string): string {
  return exitTime.slice(0, 10) === entryTime.slice(0, 10) ? formatTime(exitTime) : formatDayTime(exitTime);
}

export function formatClock(hours: number, minutes: number): string {
  return writeTime(String(hours).padStart(2, '0'), String(minutes).padStart(2, '0'));
}

/** A minute of the day, up to the midnight that ends it. */
export function clock(minute: number): string {
  return minute === 24 * 60 ? '24:00' : formatClock(Math.floor(minute / 60) % 24, minute % 60);
}

/** A record-keeping stamp (UTC) on this computer's clock. */
export function formatTimestamp(stamp: string): string {
  const instant = Date.parse(stamp);
  if (Number.isNaN(instant)) return stamp;
  const offset = new Date(instant).getTimezoneOffset() * 60_000;
  return formatDateTime(new Date(instant - offset).toISOString());
}

/** "1 screenshot", "1,250 screenshots". */
export function plural(count: number, one: string, many = `${one}s`): string {
  return `${formatNumber(count)} ${count === 1 ? one : many}`;
}

export function tradeCount(count: number): string {
  return plural(count, 'trade');
}
