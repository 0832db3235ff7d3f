export type DateFormat = 'default' | 'mdy' | 'dmy' | 'iso';
export type TimeFormat = '24h' | '12h';

export const MONTHS = ['Jan', 'Feb', 'Mar', 'Apr', 'May', 'Jun', 'Jul', 'Aug', 'Sep', 'Oct', 'Nov', 'Dec'] as const;

let dateFormat: DateFormat = 'default';
let timeFormat: TimeFormat = '24h';

/** Sets how every later date and time is written. */
export function setDateTimeFormat(date: DateFormat, time: TimeFormat): void {
  dateFormat = date;
  timeFormat = time;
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
    default:
      return `${Number(day)} ${MONTHS[Number(month) - 1] ?? month} ${year}`;
  }
}

/** A time of day in the chosen format; `rest` is what follows the hour, such as "30" or "30:15". */
export function writeTime(hour: string, rest: string): string {
  if (timeFormat === '24h') return `${hour}:${rest}`;
  const hours = Number(hour);
  return `${hours % 12 || 12}:${rest} ${hours < 12 ? 'AM' : 'PM'}`;
}
