/**
 * Puts one id beside another in a new array and leaves the given order untouched.
 */
export type DropSide = 'before' | 'after';

export function moveItem(order: readonly string[], moved: string, target: string, side: DropSide): string[] {
  if (moved === target || !order.includes(moved) || !order.includes(target)) return [...order];
  const rest = order.filter((id) => id !== moved);
  // Looked up after the removal, which shifts the later ids by one.
  rest.splice(rest.indexOf(target) + (side === 'after' ? 1 : 0), 0, moved);
  return rest;
}
