import { isCalendarDay } from './days';

export type DateFormat = 'default' | 'mdy' | 'dmy' | 'iso';
export type TimeFormat = '24h' | '12h';

export const MONTHS = ['Jan', 'Feb', 'Mar', 'Apr', 'May', 'Jun', 'Jul', 'Aug', 'Sep', 'Oct', 'Nov', 'Dec'] as const;

let dateFormat: DateFormat = 'default';
let timeFormat: TimeFormat = '24h';
let isMonthFirstHere = false;

/** Sets how every later date and time is written. */
export function setDateTimeFormat(date: DateFormat, time: TimeFormat): void {
  dateFormat = date;
  timeFormat = time;
}

/** Sets whether the PC's own short dates begin with the month, as in America. */
export function setMonthFirst(monthFirst: boolean): void {
  isMonthFirstHere = monthFirst;
}

/** A date in the chosen format, from texts of four, two and two digits. */
export function writeDate(year: string, month: string, day: string): string {
  switch (dateFormat) {
    case 'mdy':
      return `${month}/${day}/${year.slice(-2)}`;
    case 'dmy':
      return `${day}/${month}/${year.slice(-2)}`;
    case 'iso':
      return `${year}-${month}-${day}`;
    case 'default':
      return `${Number(day)} ${MONTHS[Number(month) - 1] ?? month} ${year}`;
  }
}

/** A time of day in the chosen format; `rest` is what follows the hour, such as "30" or "30:15". */
export function writeTime(hour: string, rest: string): string {
  if (timeFormat === '24h') return `${hour}:${rest}`;
  const hours = Number(hour);
  return `${hours % 12 || 12}:${rest} ${hours < 12 ? 'AM' : 'PM'}`;
}

/**
 * The day that a typed date means in the chosen format, as YYYY-MM-DD; null when there is none. A date that begins with
 * its year is understood in every format. The default one has no order for numbers alone: there the PC's own holds.
 */
export function readDate(text: string): string | null {
  const parts = text.trim().split(/[\s./,-]+/);
  if (parts.length !== 3) return null;
  const [first = '', second = '', third = ''] = parts;
  const isAsOnPc = dateFormat === 'default' && isMonthFirstHere && /^\s*\d+\s*[/-]/.test(text);
  const isMonthFirst = isWord(first) || ((dateFormat === 'mdy' || isAsOnPc) && !isWord(second));
  const [month, day] = isMonthFirst ? [first, second] : [second, first];
  const written = /^\d{4}$/.test(first)
    ? [readYear(first), readMonth(second), readDayOfMonth(third)]
    : [readYear(third), readMonth(month), readDayOfMonth(day)];
  const date = written.join('-');
  return !written.includes(null) && isCalendarDay(date) ? date : null;
}

function isWord(text: string): boolean {
  return /^[a-z]/i.test(text);
}

/** A year of two digits lies between 1970 and 2069. */
function readYear(text: string): string | null {
  if (/^\d{2}$/.test(text)) return `${Number(text) < 70 ? '20' : '19'}${text}`;
  return /^(19|[2-9]\d)\d{2}$/.test(text) ? text : null;
}

function readMonth(text: string): string | null {
  const named = MONTHS.findIndex((month) => text.toLowerCase().startsWith(month.toLowerCase()));
  return readDayOfMonth(named < 0 ? text : String(named + 1));
}

function readDayOfMonth(text: string): string | null {
  return /^\d{1,2}$/.test(text) ? text.padStart(2, '0') : null;
}
