/** An id that no other entry of a stored list has: the moment, and a few letters by chance. */
export function newId(): string {
  return Date.now().toString(36) + Math.random().toString(36).slice(2, 6);
}
