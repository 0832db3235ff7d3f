import { instantInZone } from '../../../shared/time/zoneTime';
import type { PnlPath, PnlPathPoint, PriceGap } from '../../../shared/trades/excursions';

/**
 * What turns a trade's instants into times of the platform's clock, written as if they were UTC. One offset serves the
 * whole trade, so that its path has no jump where the clocks change.
 */
export function clockOffset({ entryTime }: { entryTime: string }, zone: string): number {
  return Date.parse(`${entryTime.slice(0, 23)}Z`) - instantInZone(entryTime, zone);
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
