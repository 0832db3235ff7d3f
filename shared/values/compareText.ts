/** For sorting days, times and ids: character by character, whatever the language. */
export function compareText(a: string, b: string): number {
  if (a < b) return -1;
  return a > b ? 1 : 0;
}
