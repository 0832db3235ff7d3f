/**
 * What a clock showed, in milliseconds as if it were UTC: times of one clock can be reckoned with by it, whatever its
 * zone. NaN when the text is no time.
 */
export function clockTime(local: string): number {
  return Date.parse(`${local.slice(0, 23)}Z`);
}
