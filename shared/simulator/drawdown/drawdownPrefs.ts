/*
 * Holds the key, the defaults and the check for the stored drawdown thresholds, so that a value of
 * unknown shape is tested before it is used as preferences.
 */
import { isAboveZero, isRecord } from '../../values/checks';
import type { DrawdownThresholds } from './pathDrawdown';

type DrawdownPrefs = DrawdownThresholds & {
  /** Kept as it was stored; nothing reads it any more. */
  open: boolean;
};

export const DRAWDOWN_PREFS_KEY = 'ui.edgeDrawdown';

export const DEFAULT_DRAWDOWN_PREFS: DrawdownPrefs = { open: false, daily: null, max: null };

export function isDrawdownPrefs(value: unknown): value is DrawdownPrefs {
  return isRecord(value) && typeof value.open === 'boolean' && isAmountOrNull(value.daily) && isAmountOrNull(value.max);
}

/**
 * Null has to pass, as it means the threshold isn't watched.
 */
function isAmountOrNull(value: unknown): value is number | null {
  return value === null || isAboveZero(value);
}
