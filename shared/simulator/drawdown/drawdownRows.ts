/*
 * Turns the figures of the trader's record and of a projection into labelled lines, one column for
 * each. The four falls come first, then two lines for each watched threshold. Whether a threshold
 * is watched is read from the projection, so record and projection have to be made with the same
 * thresholds.
 */
import { formatCurrency, formatPercent, plural } from '../../values/format';
import { type DrawdownProjection, ratePer100 } from './drawdownSummary';
import type { DrawdownFigures } from './pathDrawdown';
import type { SpreadFigures } from './spread';

/** One line of the comparison between the trader's record and a projection, which spreads over its runs. */
type DrawdownRow = { label: string; hint?: string; record: string; projection: string | SpreadFigures };

/**
 * Each key names a field in both DrawdownFigures and DrawdownProjection; `as const` keeps the keys
 * literal, so one key can index both.
 */
const FALLS = [
  ['Largest fall, at the close', 'maxDrawdown'],
  ['Largest fall, open losses included', 'maxDrawdownIntraday'],
  ['Worst day, at the close', 'worstDay'],
  ['Worst day, open losses included', 'worstDayIntraday'],
] as const;

/** The thresholds have lines of their own only while they are watched. */
export function drawdownRows(
  record: DrawdownFigures,
  recordDays: number,
  projection: DrawdownProjection,
): DrawdownRow[] {
  // The record has a single amount, formatted here; the projection's spread is passed on as
  // figures.
  const falls = FALLS.map(([label, figure]) => ({
    label,
    record: formatCurrency(record[figure]),
    projection: projection[figure],
  }));
  return [...falls, ...dailyRows(record, recordDays, projection), ...maxRows(record, projection)];
}

function dailyRows(record: DrawdownFigures, recordDays: number, { daily }: DrawdownProjection): DrawdownRow[] {
  if (!daily) return [];
  // Two days out of a record of four read "2 days (50 per 100)".
  const inRecord = (count: number) => `${plural(count, 'day')} (${ratePer100(count, recordDays)} per 100)`;
  // The first number is a share of the runs that had at least one such day, the second a rate over
  // all days drawn.
  const inRuns = (runs: number, rate: number) => `${formatPercent(runs)} of runs · ${rate} per 100 days`;
  return [
    {
      label: 'Daily threshold touched',
      hint: "The day's loss reached the threshold at some point, open losses included",
      record: inRecord(record.dailyTouches),
      projection: inRuns(daily.touchedRuns, daily.touchesPer100),
    },
    {
      label: 'Daily threshold breached',
      hint: 'The day closed with a loss at or past the threshold',
      record: inRecord(record.dailyBreaches),
      projection: inRuns(daily.breachedRuns, daily.breachesPer100),
    },
  ];
}

function maxRows(record: DrawdownFigures, { max }: DrawdownProjection): DrawdownRow[] {
  if (!max) return [];
  // Days count from 1, and null means the record never got there.
  const inRecord = (day: number | null) => (day === null ? 'No' : `Yes, on day ${day}`);
  // Without a breach in any run there is no median, and the text ends after the share.
  const median = max.medianBreachDay === null ? '' : ` · day ${max.medianBreachDay} median`;
  return [
    {
      label: 'Maximum threshold touched',
      hint: 'A fall from the highest close reached it, open losses included',
      record: inRecord(record.maxTouchDay),
      projection: `${formatPercent(max.touchedRuns)} of runs`,
    },
    {
      label: 'Maximum threshold breached',
      hint: 'A close at or past it, from the highest close',
      record: inRecord(record.maxBreachDay),
      projection: `${formatPercent(max.breachedRuns)} of runs${median}`,
    },
  ];
}
