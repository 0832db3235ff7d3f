import { isListOf, isRecord } from '../../values/checks';

/** One part of a combination: a dimension's id and one of its keys. */
export type ComboPart = { dimension: string; key: string };

export const MAX_COMBO_PARTS = 3;

export function isComboParts(value: unknown): value is ComboPart[] {
  return isListOf(value, isComboPart);
}

function isComboPart(value: unknown): value is ComboPart {
  return isRecord(value) && typeof value.dimension === 'string' && typeof value.key === 'string';
}
