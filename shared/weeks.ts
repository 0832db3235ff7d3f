export type WeekStart = 'monday' | 'sunday';

/**
 * The Monday that names the day's week. A week that runs from Sunday to Saturday is named by the Monday inside it, so
 * that a weekly note stays with its trading days whichever day the calendar starts on.
 */
export function weekKeyOf(day: string, start: WeekStart = 'monday'): string {
  const date = new Date(`${day}T00:00:00Z`);
  const weekday = date.getUTCDay();
  const toMonday = start === 'monday' ? -((weekday + 6) % 7) : 1 - weekday;
  date.setUTCDate(date.getUTCDate() + toMonday);
  return date.toISOString().slice(0, 10);
}

export const weekStart = weekKeyOf;
