import type { LeftReason } from '../../../shared/edge/simulation/runRules';
import type { SimPoint, SimRun } from '../../../shared/edge/simulation/simulate';
import type { StoredTrade } from '../../../shared/trades/trade';
import type { TradeGroup } from '../../../shared/trades/tradeGroup';

/** Trades as traded beside what a simulated run made of them. */
export type SimTradesView = {
  /** What was clicked. */
  kicker: string;
  /** What a step to the next group moves by. */
  unit: string;
  groups: readonly TradeGroup[];
  index: number;
  asTraded: SimRun;
  simulated: SimRun;
  simulatedName: string;
  /** Why group rules kept trades out of the simulated run. */
  groupReasons?: ReadonlyMap<StoredTrade, string>;
};

export type ComparedRuns = Pick<SimTradesView, 'asTraded' | 'simulated' | 'groupReasons'>;

export type SimTradeRow = {
  /** As traded. */
  point: SimPoint;
  /** Its place in the run as traded, from 1. */
  number: number;
  /** Missing when the simulated run left the trade out. */
  sim?: SimPoint;
  /** Says so then. */
  why: string;
};

const SKIP_TEXT: Record<LeftReason, string> = {
  tradesPerDay: 'Trades-a-day limit',
  lossLimit: 'Daily loss limit',
  profitTarget: 'Daily profit stop',
  noRisk: 'No risk to size by',
};

/** A row for each trade of the shown group that was taken. */
export function simTradeRows({ groups, index, asTraded, simulated, groupReasons }: SimTradesView): SimTradeRow[] {
  const places = new Map(asTraded.taken.map(({ trade }, place) => [trade.id, place]));
  const taken = new Map(simulated.taken.map((point) => [point.trade.id, point]));
  const left = new Map(simulated.left.map(({ trade, why }) => [trade.id, SKIP_TEXT[why]]));
  return (groups[index]?.ids ?? []).flatMap((id) => {
    const place = places.get(id);
    const point = place === undefined ? undefined : asTraded.taken[place];
    if (place === undefined || !point) return [];
    const why = left.get(id) ?? groupReasons?.get(point.trade) ?? 'Left out by the rules';
    return { point, number: place + 1, sim: taken.get(id), why };
  });
}
