/** Find key of a dashboard figure. */
export function dashKey(label: string): string {
  return `dash:${label}`;
}
