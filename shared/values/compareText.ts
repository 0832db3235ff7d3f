/** For sorting days, times and ids: character by character, whatever the language. */
export function compareText(a: string, b: string): number {
  if (a < b) return -1;
  return a > b ? 1 : 0;
}

/** The latest of days or times; empty for none. */
export function latestOf(texts: readonly string[]): string {
  let latest = '';
  for (const text of texts) if (text > latest) latest = text;
  return latest;
}
