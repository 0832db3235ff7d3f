import { DAY_MS } from '../../../shared/time/days';
import { isoDay } from '../../../shared/time/tradingDay';
import type { PnlPath, PnlPathPoint, PriceGap, RefusedPnlPath } from '../../../shared/trades/excursions';
import type { StoredTrade } from '../../../shared/trades/trade';
import { formatClock, formatDateTime, formatDayTime, formatTime } from '../../../shared/values/format';
import { shortDay } from '../../journal/dateLabels';

/** The share of the whole time that each step of the zoom shows, in percent. */
const ZOOMS = [100, 60, 35, 20, 10, 4, 1.5];
/** The steps beyond it are for trades that are shorter still: no other is seen in so small a part. */
const LEAST = 10;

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
type PathLines = Pick<PnlPath, 'points' | 'after'>;

function timesOf({ points, after }: PathLines): { entry: number; exit: number; end: number } {
  const entry = points[0]?.[0] ?? 0;
  const exit = points.at(-1)?.[0] ?? entry;
  return { entry, exit, end: Math.max(exit, after.at(-1)?.[0] ?? exit) };
}

/** How much time each step of the zoom shows of a path. Its last step may come before that of another trade. */
function zoomLengths(path: PathLines): number[] {
  const { entry, exit, end } = timesOf(path);
  const share = (percent: number) => ((end - entry) * percent) / 100;
  const least = Math.min(exit - entry, share(LEAST));
  return [...new Set(ZOOMS.map((percent) => Math.max(share(percent), least)))];
}

export function lastZoomStep(path: PathLines): number {
  return zoomLengths(path).length - 1;
}

/** The stretch of time in view: the middle of the whole, but never past the trade itself. */
export function shownRange(path: PathLines, zoomStep: number): TimeRange {
  const { entry, exit, end } = timesOf(path);
  const length = zoomLengths(path)[zoomStep] ?? end - entry;
  // Prices after the exit may run on for an hour: the trade is held, or as much of it as there is room for.
  const from = Math.min((entry + end - length) / 2, Math.max(entry, exit - length));
  return { from, to: from + length };
}

/** What is drawn of a path in a stretch of time: lines reach in from the nearest point at each side. */
export function pathWithin({ points, markers, after }: PnlPath, { from, to }: TimeRange): PnlPath {
  const reachingIn = (line: readonly PnlPathPoint[]) =>
    line.filter(([time], index) => {
      const [[before], [next]] = [line[index - 1] ?? [time], line[index + 1] ?? [time]];
      return next >= from && before <= to;
    });
  return {
    points: reachingIn(points),
    markers: markers.filter(({ time }) => time >= from && time <= to),
    after: reachingIn(after),
  };
}

/** Writes the places on the axis: at midnight stands the day that begins. */
export function axisTime({ from, to }: TimeRange): (time: number) => string {
  const differBySeconds = to - from < 10 * 60_000;
  const clock = differBySeconds ? timeOfDay : shortClock;
  return (time) => (time % DAY_MS === 0 ? shortDay(isoDay(time)) : clock(time));
}

/** Writes the moments of a path, with their days where it runs over several. */
export function pointTime(path: PathLines): (time: number) => string {
  const { from, to } = shownRange(path, 0);
  return isoDay(from) === isoDay(to) ? timeOfDay : (time) => formatDayTime(new Date(time).toISOString());
}

/** Where the file does hold that time, its prices are others than the trade's. */
const NO_MATCH =
  "Sierra Chart has no prices at that time that match this trade. Check the trade's time and prices, its contract's price file, and the platform time zone in Settings → General → Dates & calendar.";

export function missingText({ reason, gap }: RefusedPnlPath): string {
  if (reason !== 'no-prices' || !gap) return MISSING[reason];
  return `${holdsTrade(gap) ? NO_MATCH : MISSING[reason]} ${gapText(gap)}`;
}

function holdsTrade({ from, to, first = Number.NaN, last = Number.NaN }: PriceGap): boolean {
  return first <= from && last >= to;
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
