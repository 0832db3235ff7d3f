/*
 * Keeps the reader's choices for the period reports: how many months and weeks are listed and
 * where the trades appear. Stored values go through a guard, typed counts through a parser.
 */
import { isFiniteNumber, isOneOf, isRecord } from '../../shared/values/checks';
import { typedNumber } from '../../shared/values/typedNumber';
import { usePersistentState } from '../kit/preferences/preferences';

const TRADE_LIST_PLACES = ['off', 'beside', 'below'] as const;

/** Where a period's trades are listed. */
export type TradeListPlace = (typeof TRADE_LIST_PLACES)[number];

type PeriodReportPrefs = {
  /** How many months the list shows. */
  months: number;
  weeks: number;
  tradeList: TradeListPlace;
};

const DEFAULT_PREFS: PeriodReportPrefs = { months: 12, weeks: 12, tradeList: 'off' };

/**
 * The most periods that a typed count may ask for.
 */
const MAX_LISTED = 520;

export function usePeriodReportPrefs() {
  return usePersistentState('ui.periodReports', DEFAULT_PREFS, isPrefs);
}

/**
 * One bad field fails the whole record, so a field added to the type needs its check here.
 */
function isPrefs(value: unknown): value is PeriodReportPrefs {
  return (
    isRecord(value) && isCount(value.months) && isCount(value.weeks) && isOneOf(value.tradeList, TRADE_LIST_PLACES)
  );
}

function isCount(value: unknown): value is number {
  return isFiniteNumber(value) && value >= 1;
}

/** How many periods a typed text asks for. */
export function readCount(text: string): number | undefined {
  // Text without a number counts as 0 and is refused below. Rounding comes before the limits: 0.5
  // becomes 1 and passes, 520.5 becomes 521 and doesn't.
  const count = Math.round(typedNumber(text) ?? 0);
  return count >= 1 && count <= MAX_LISTED ? count : undefined;
}
