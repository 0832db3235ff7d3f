import { isOneOf, isRecord, isWholeNumber } from '../../../shared/values/checks';
import { isBoolean } from '../../kit/preferences/preferences';

/** How the table of times groups the trades. */
export type TimeTableSettings = {
  mode: 'sessions' | 'ranges';
  /** Minutes of a range. */
  width: number;
  /** The hours that ranges cover. */
  start: number;
  end: number;
  /** Keeps ranges without trades. */
  showEmpty: boolean;
};

export const DEFAULT_TABLE: TimeTableSettings = { mode: 'sessions', width: 30, start: 0, end: 24, showEmpty: false };

export const TABLE_MODES = [
  { value: 'sessions', label: 'Sessions' },
  { value: 'ranges', label: 'Time ranges' },
] as const;

export const WIDTHS = [15, 30, 60, 240];

export function isTableSettings(value: unknown): value is TimeTableSettings {
  return (
    isRecord(value) &&
    isOneOf(value.mode, ['sessions', 'ranges']) &&
    WIDTHS.some((width) => width === value.width) &&
    isWholeNumber(value.start, 0, 23) &&
    isWholeNumber(value.end, value.start + 1, 24) &&
    isBoolean(value.showEmpty)
  );
}
