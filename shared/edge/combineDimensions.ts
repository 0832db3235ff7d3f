import type { StoredTrade } from '../trades/trade';
import { type Dimension, KEY_SEPARATOR } from './dimension';

/** What a combination's id begins with; the ids of its parts follow, joined by "+". */
export const COMBO_PREFIX = 'combo:';

export function isCombo(dimension: string): boolean {
  return dimension.startsWith(COMBO_PREFIX);
}

/** Id and title of a combination, from those of its parts. */
export function comboName(parts: readonly Pick<Dimension, 'id' | 'title'>[]): Pick<Dimension, 'id' | 'title'> {
  return {
    id: COMBO_PREFIX + parts.map(({ id }) => id).join('+'),
    title: parts.map(({ title }) => title).join(KEY_SEPARATOR),
  };
}

/** Several dimensions as one: a trade has every combination of one key of each. */
export function combineDimensions(parts: readonly Dimension[]): Dimension {
  return {
    ...comboName(parts),
    keysOf(trade) {
      const [first = [], ...others] = parts.map(({ keysOf }) => [...new Set(keysOf(trade))]);
      return others.reduce<readonly string[]>(
        (combined, keys) => combined.flatMap((start) => keys.map((key) => start + KEY_SEPARATOR + key)),
        first,
      );
    },
    has: (trade, key) => hasParts(parts, trade, key),
  };
}

/** Takes the key apart from its start: a part's own key may hold the separator. */
function hasParts([part, ...others]: readonly Dimension[], trade: StoredTrade, key: string): boolean {
  if (!part) return false;
  const own = part.keysOf(trade);
  if (others.length === 0) return own.includes(key);
  return own.some((first) => {
    const start = first + KEY_SEPARATOR;
    return key.startsWith(start) && hasParts(others, trade, key.slice(start.length));
  });
}
