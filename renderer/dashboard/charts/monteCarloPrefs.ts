/*
 * Holds the shape, defaults and checks of the simulation's settings, and reads a typed limit in
 * the unit at hand.
 */
import type { ResultUnit } from '../../../shared/trades/resultUnit';
import { isAboveZero, isOneOf, isRecord } from '../../../shared/values/checks';
import { typedAmount } from '../../../shared/values/typedAmount';
import { typedNumber } from '../../../shared/values/typedNumber';

export type MonteCarloPrefs = { limitDollars: number; limitR: number; from: 'high' | 'start' };

export const DEFAULT_PREFS: MonteCarloPrefs = { limitDollars: 2000, limitR: 10, from: 'high' };

/**
 * One bad field makes the whole value fail; nothing is filled in from the defaults.
 */
export function isPrefs(value: unknown): value is MonteCarloPrefs {
  return (
    isRecord(value) &&
    isAboveZero(value.limitDollars) &&
    isAboveZero(value.limitR) &&
    isOneOf(value.from, ['high', 'start'])
  );
}

/** Each unit has a limit of its own. */
export const LIMIT_OF: Record<ResultUnit, 'limitDollars' | 'limitR'> = { dollars: 'limitDollars', r: 'limitR' };

/** The limit that a text stands for; nothing unless it is above 0. */
export function readLimit(text: string, unit: ResultUnit): number | undefined {
  // The unit picks the parser, which is then called with the text. A limit of 0 or less comes back
  // as undefined, the same as no limit.
  const limit = (unit === 'dollars' ? typedAmount : typedNumber)(text);
  return isAboveZero(limit) ? limit : undefined;
}
