import type { SimPoint } from '../../edge/simulation/simulate';
import { initialRisk } from '../../trades/risk';
import { groupBy } from '../../values/groupBy';
import { packDays, type SimDays } from './simDays';
import { simTrade } from './tradedDays';

type Point = Pick<SimPoint, 'trade' | 'day' | 'result'>;

/** The days of a simulated run. `risk` is what every trade was given; null when each kept its own size. */
export function simDaysFromPoints(points: readonly Point[], risk: number | null): SimDays {
  const days = groupBy(points, ({ day }) => day);
  return packDays([...days.values()].map((day) => day.map((point) => pointTrade(point, risk))));
}

function pointTrade({ trade, result }: Point, risk: number | null) {
  // Not the result against the trade's own: results are rounded, so one of next to nothing could come out at any size.
  const own = risk === null ? null : initialRisk(trade);
  return simTrade(trade, result, risk === null || !own ? 1 : risk / own);
}
