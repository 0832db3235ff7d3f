import { DAY_MS } from '../../../shared/time/days';
import { isoDay } from '../../../shared/time/tradingDay';
import type { PnlPath, PriceGap, RefusedPnlPath } from '../../../shared/trades/excursions';
import type { StoredTrade } from '../../../shared/trades/trade';
import { formatClock, formatDateTime, formatDayTime, formatTime } from '../../../shared/values/format';
import { shortDay } from '../../journal/dateLabels';

/** The share of the whole time that each step of the zoom shows, in percent. */
export const ZOOMS = [100, 60, 35, 20, 10] as const;

const MISSING: Readonly<Record<RefusedPnlPath['reason'], string>> = {
  'no-folder': "Choose Sierra Chart's Data folder in Settings → Sierra Chart → MFE / MAE to see this chart.",
  'unknown-product': "This contract's tick size isn't known, so its P&L can't be charted.",
  'no-file': "There's no Sierra Chart price file for this contract (or its micro / full-size twin).",
  'no-prices': "Sierra Chart's price files don't cover this trade's time.",
};

/** Changes with everything that a trade's path is made of. */
export function pathKey(trade: StoredTrade): string {
  const { id, symbol, contract, direction, entryTime, entryPrice, quantity } = trade;
  const exits = trade.exits.flatMap((exit) => [exit.quantity, exit.price, exit.time]);
  return [id, symbol, contract, direction, entryTime, entryPrice, quantity, ...exits].join('|');
}

type TimeRange = { from: number; to: number };

/** The stretch of time in view: the middle of the whole, but never past the trade itself. */
export function shownRange({ points, after }: Pick<PnlPath, 'points' | 'after'>, zoomStep: number): TimeRange {
  const entry = points[0]?.[0] ?? 0;
  const exit = points.at(-1)?.[0] ?? entry;
  const end = Math.max(exit, after.at(-1)?.[0] ?? exit);
  const length = ((end - entry) * (ZOOMS[zoomStep] ?? 100)) / 100;
  // Prices after the exit may run on for an hour: the trade is held, or as much of it as there is room for.
  const from = Math.min((entry + end - length) / 2, Math.max(entry, exit - length));
  return { from, to: from + length };
}

/** Writes the places on the axis: at midnight stands the day that begins. */
export function axisTime({ from, to }: TimeRange): (time: number) => string {
  const differBySeconds = to - from < 10 * 60_000;
  const clock = differBySeconds ? timeOfDay : shortClock;
  return (time) => (time % DAY_MS === 0 ? shortDay(isoDay(time)) : clock(time));
}

/** Writes the moments of a path, with their days where it runs over several. */
export function pointTime(path: Pick<PnlPath, 'points' | 'after'>): (time: number) => string {
  const { from, to } = shownRange(path, 0);
  return isoDay(from) === isoDay(to) ? timeOfDay : (time) => formatDayTime(new Date(time).toISOString());
}

export function missingText({ reason, gap }: RefusedPnlPath): string {
  return reason === 'no-prices' && gap ? `${MISSING[reason]} ${gapText(gap)}` : MISSING[reason];
}

export function gapText({ from, to, file, first, last }: PriceGap): string {
  const own = `This trade: ${clockText(from)} to ${clockText(to)}.`;
  if (file === undefined || first === undefined || last === undefined) return own;
  return `${own} ${file} has prices from ${clockText(first)} to ${clockText(last)}.`;
}

// The platform's own clock, written as if it were UTC: no other zone may come in.

function clockText(time: number): string {
  return formatDateTime(new Date(time).toISOString());
}

export function timeOfDay(time: number): string {
  return formatTime(new Date(time).toISOString());
}

function shortClock(time: number): string {
  const date = new Date(time);
  return formatClock(date.getUTCHours(), date.getUTCMinutes());
}
