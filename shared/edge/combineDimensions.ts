import { type Dimension, KEY_SEPARATOR, keyTest } from './dimension';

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
    testFor(key) {
      const ways = waysToCut(key.split(KEY_SEPARATOR), parts.length).map((keys) =>
        parts.map((part, place) => keyTest(part, keys[place] ?? '')),
      );
      return (trade) => ways.some((tests) => tests.every((test) => test(trade)));
    },
  };
}

/** What the keys of the parts can have been: one of them may itself hold the separator. */
export function waysToCut(pieces: readonly string[], parts: number): string[][] {
  if (parts === 1) return [[pieces.join(KEY_SEPARATOR)]];
  return pieces.slice(1).flatMap((_, place) => {
    const first = pieces.slice(0, place + 1).join(KEY_SEPARATOR);
    return waysToCut(pieces.slice(place + 1), parts - 1).map((others) => [first, ...others]);
  });
}
