/** The list without the entry, or with it at the end when it isn't there. */
export function toggled<T>(entries: readonly T[], entry: T): T[] {
  return entries.includes(entry) ? entries.filter((other) => other !== entry) : [...entries, entry];
}

export function toggledInSet<T>(entries: ReadonlySet<T>, entry: T): ReadonlySet<T> {
  const next = new Set(entries);
  if (!next.delete(entry)) next.add(entry);
  return next;
}
