/**
 * Takes any object with a numeric id, whatever else it holds.
 */
export function idOf({ id }: { id: number }): number {
  return id;
}
