import { isListOf, isText } from '../../../shared/values/checks';

/** Column ids as the trader arranged them; the empty list stands for the default order. */
export function isColumnOrder(value: unknown): value is string[] {
  return isListOf(value, (id): id is string => isText(id));
}

/** Ids of columns that don't exist at the moment are passed over; columns the saved order doesn't know come last. */
export function resolveColumnOrder(saved: readonly string[], defaultIds: readonly string[]): string[] {
  const known = new Set(defaultIds);
  return [...new Set([...saved.filter((id) => known.has(id)), ...defaultIds])];
}

export function isDefaultOrder(saved: readonly string[], defaultIds: readonly string[]): boolean {
  return resolveColumnOrder(saved, defaultIds).every((id, place) => id === defaultIds[place]);
}

/** Puts the members of a subset into its order, each in a place that the subset held before. */
export function withSubsetOrder(full: readonly string[], subset: readonly string[]): string[] {
  const members = new Set(subset);
  const present = new Set(full);
  const next = subset.filter((id) => present.has(id)).values();
  return full.map((id) => (members.has(id) ? (next.next().value ?? id) : id));
}
