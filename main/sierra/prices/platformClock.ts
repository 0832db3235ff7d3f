import { clockTime } from '../../../shared/time/clockTime';
import { instantInZone } from '../../../shared/time/zoneTime';
import type { PnlPath, PnlPathPoint, PriceGap } from '../../../shared/trades/excursions';
import type { ExcursionRow } from './excursionRows';

/**
 * What turns a trade's instants into times of the platform's clock, written as if they were UTC. One offset serves the
 * whole trade, so that its path has no jump where the clocks change.
 */
export function clockOffset({ entryTime, zone }: Pick<ExcursionRow, 'entryTime' | 'zone'>): number {
  return clockTime(entryTime) - instantInZone(entryTime, zone);
}

/** A path as it is on the clock that the trade's times are on now; it was drawn before they were corrected. */
export function pathFromEntry<Path extends PnlPath>(path: Path, entryTime: string): Path {
  const [entry] = path.markers;
  const offset = entry ? Math.round(clockTime(entryTime) - entry.time) : 0;
  return offset === 0 ? path : { ...path, ...pathOnClock(path, offset) };
}

export function pathOnClock({ points, markers, after }: PnlPath, offset: number): PnlPath {
  const shifted = (path: PnlPathPoint[]) => path.map(([time, pnl]): PnlPathPoint => [time + offset, pnl]);
  return {
    points: shifted(points),
    markers: markers.map((marker) => ({ ...marker, time: marker.time + offset })),
    after: shifted(after),
  };
}

export function gapOnClock({ from, to, file, first, last }: PriceGap, offset: number): PriceGap {
  const span = { from: from + offset, to: to + offset };
  return first === undefined || last === undefined
    ? span
    : { ...span, file, first: first + offset, last: last + offset };
}
