import { COMBO_PREFIX, combineDimensions, isCombo } from './combineDimensions';
import type { Dimension } from './dimension';

/** The dimension of a stored id, combinations of listed ones included; undefined when a part is gone. */
export function dimensionById(dimensions: readonly Dimension[], id: string): Dimension | undefined {
  const parts = partsById(dimensions, id);
  return parts.length > 1 ? combineDimensions(parts) : parts[0];
}

/** The listed dimensions that a stored id stands for: one, or those of a combination; none when one of them is gone. */
export function partsById(dimensions: readonly Dimension[], id: string): Dimension[] {
  const listed = dimensions.find((dimension) => dimension.id === id);
  if (listed) return [listed];
  if (!isCombo(id)) return [];
  // A value may be named "a+b": the longest id that fits is the one meant.
  const longestFirst = dimensions.toSorted((a, b) => b.id.length - a.id.length);
  const parts: Dimension[] = [];
  let rest = `${id.slice(COMBO_PREFIX.length)}+`;
  while (rest !== '') {
    const next = longestFirst.find((dimension) => rest.startsWith(`${dimension.id}+`));
    if (!next) return [];
    parts.push(next);
    rest = rest.slice(next.id.length + 1);
  }
  return parts.length > 1 ? parts : [];
}
