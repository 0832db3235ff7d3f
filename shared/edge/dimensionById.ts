import { COMBO_PREFIX, combineDimensions, isCombo } from './combineDimensions';
import type { Dimension } from './dimension';

/** The dimension of a stored id, combinations of listed ones included; undefined when a part is gone. */
export function dimensionById(dimensions: readonly Dimension[], id: string): Dimension | undefined {
  const listed = dimensions.find((dimension) => dimension.id === id);
  if (listed || !isCombo(id)) return listed;
  const parts = partsOf(dimensions, id.slice(COMBO_PREFIX.length));
  return parts && parts.length > 1 ? combineDimensions(parts) : undefined;
}

function partsOf(dimensions: readonly Dimension[], ids: string): Dimension[] | undefined {
  // A value may be named "a+b": the longest id that fits is the one meant.
  const longestFirst = dimensions.toSorted((a, b) => b.id.length - a.id.length);
  const parts: Dimension[] = [];
  let rest = `${ids}+`;
  while (rest !== '') {
    const next = longestFirst.find(({ id }) => rest.startsWith(`${id}+`));
    if (!next) return undefined;
    parts.push(next);
    rest = rest.slice(next.id.length + 1);
  }
  return parts;
}
