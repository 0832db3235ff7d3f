import type { EquityStep } from '../../../shared/edge/simulation/equitySteps';
import type { SimPoint, SimRun } from '../../../shared/edge/simulation/simulate';

/** A run along the axis of an equity chart. */
export type RunPlaces = {
  /** The place of each trade taken. */
  places: number[];
  /** The trades taken at a place. */
  takenAt: (place: number) => SimPoint[];
  /**
   * Place and balance of one point after the other, from the start on. A pair for each of 100,000 points would keep the
   * page waiting.
   */
  curve: Float64Array;
};

/** Where two runs over the same trades stand beside each other. Place 0 is the start; the run as traded has the rest. */
export type EquityPlaces = {
  step: EquityStep;
  start: number;
  /** The trading day of each place; empty at the start. */
  days: string[];
  asTraded: RunPlaces;
  simulated: RunPlaces;
};

export function equityPlaces(asTraded: SimRun, simulated: SimRun, start: number, step: EquityStep): EquityPlaces {
  const keyOf = (point: SimPoint) => (step === 'day' ? point.day : point.trade.id);
  const places = new Map<string | number, number>();
  const days = [''];
  for (const point of asTraded.taken) {
    const key = keyOf(point);
    if (places.has(key)) continue;
    places.set(key, days.length);
    days.push(point.day);
  }

  const placesOf = ({ taken }: SimRun): RunPlaces => {
    const own = taken.map((point) => places.get(keyOf(point)) ?? 0);
    const curve = new Float64Array(2 * days.length);
    curve[1] = start;
    let length = 2;
    /** How many trades are taken up to each place. */
    const upTo = [0];
    let balance = start;
    for (let place = 1, next = 0; place < days.length; place += 1) {
      const first = next;
      while (next < own.length && (own[next] ?? 0) <= place) next += 1;
      upTo.push(next);
      const last = next > first ? taken[next - 1] : undefined;
      balance = last?.balance ?? balance;
      // Per trade a straight line leads over the trades that were left out.
      if (!last && step === 'trade') continue;
      curve[length] = place;
      curve[length + 1] = balance;
      length += 2;
    }
    return {
      places: own,
      takenAt: (place) => taken.slice(upTo[place - 1], upTo[place]),
      curve: curve.slice(0, length),
    };
  };
  return { step, start, days, asTraded: placesOf(asTraded), simulated: placesOf(simulated) };
}
