/** Ends the hints of the panes that sort trades by hour and weekday. */
export const TIMES_NOTE =
  'Hours are as in the trade list, sessions as set in Settings, and days are trading days (Settings → General → Dates & calendar).';
