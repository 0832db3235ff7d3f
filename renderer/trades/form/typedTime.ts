const CLOCK = /^(\d{1,2}):(\d{2})(?::(\d{2}(?:\.\d+)?))?$/;

/** A typed time of day as HH:MM:SS, or null when it is none. */
export function parseTime(text: string): string | null {
  const [, hour, minute, second = '00'] = CLOCK.exec(text.trim()) ?? [];
  if (!hour || !minute || Number(hour) > 23 || Number(minute) > 59 || Number(second) >= 60) return null;
  return `${hour.padStart(2, '0')}:${minute}:${second}`;
}

/** Date and time as a trade has them; a time that can't be read leaves a text that no check accepts. */
export function joinTime(date: string, time: string): string {
  return `${date}T${parseTime(time) ?? 'invalid'}`;
}

export function datePart(local: string): string {
  return local.slice(0, 10);
}

export function timePart(local: string): string {
  return local.slice(11);
}
