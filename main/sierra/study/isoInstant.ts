const DATE_TIME = /^\d{4}-\d{2}-\d{2}T\d{2}:\d{2}(:\d{2}(\.\d+)?)?(Z|[+-]\d{2}:\d{2})?$/;

/**
 * The instant of a date-time that the study wrote, in milliseconds; NaN when the text is none.
 * The study writes UTC, so a text that names no zone is read as that and not as this computer's time.
 */
export function isoInstant(text: string): number {
  // `Date.parse` alone would find a day in "fill 1".
  const match = DATE_TIME.exec(text);
  if (!match) return Number.NaN;
  return Date.parse(match[3] === undefined ? `${text}Z` : text);
}
