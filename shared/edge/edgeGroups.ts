import { type OutcomeSums, outcomeSums, resultFigures } from '../stats/resultFigures';
import type { ValueFunction } from '../stats/valueFunction';
import { outcome } from '../trades/risk';
import type { StoredTrade } from '../trades/trade';
import type { Dimension } from './dimension';
import { fewWeeksOf, type Reliability, reliabilityOf } from './reliability';
import { tScore } from './tScore';

/** The trades that share a key of a dimension, in figures. */
export type EdgeGroup = Reliability & {
  /** The dimension's id. */
  dimension: string;
  dimensionTitle: string;
  key: string;
  trades: StoredTrade[];
  winRate: number | null;
  /** Of winners and losers, in the unit. */
  total: number;
  average: number | null;
  profitFactor: number | null;
  /** How far the group stands from chance. */
  score: number;
  /** Set while the group has trades from fewer weeks than its dimension asks for. */
  fewWeeks?: { weeks: number; needed: number };
};

/** The groups of one dimension, in its own order or else by score. */
export function edgeGroups(
  trades: readonly StoredTrade[],
  dimension: Dimension,
  value: ValueFunction,
  minTrades: number,
): EdgeGroup[] {
  return groupsOf(dimension, tradesByKey(trades, dimension, value), minTrades);
}

/** The trades of a key, their results, and what these come to by outcome. */
export type KeyTrades = OutcomeSums & { trades: StoredTrade[]; results: number[] };

/** The groups of the keys, which come in the order in which they were met. */
export function groupsOf(dimension: Dimension, byKey: ReadonlyMap<string, KeyTrades>, minTrades: number): EdgeGroup[] {
  const groups = [...byKey].map(([key, group]) => edgeGroup(dimension, key, group, minTrades));
  const { order } = dimension;
  if (!order) return groups.sort((a, b) => b.score - a.score);
  const places = new Map(order.map((key, place) => [key, place]));
  const placeOf = ({ key }: EdgeGroup) => places.get(key) ?? order.length;
  return groups.sort((a, b) => placeOf(a) - placeOf(b) || a.key.localeCompare(b.key));
}

/** The same groups when more trades are asked for than when they were made. */
export function withMinTrades(groups: readonly EdgeGroup[], minTrades: number): EdgeGroup[] {
  return groups.map((group) =>
    group.trades.length < minTrades ? { ...group, reliable: false, thin: 'fewTrades' } : group,
  );
}

function tradesByKey(
  trades: readonly StoredTrade[],
  { keysOf }: Dimension,
  value: ValueFunction,
): Map<string, KeyTrades> {
  const groups = new Map<string, KeyTrades>();
  for (const trade of trades) {
    const keys = keysOf(trade);
    if (keys.length === 0) continue;
    const kind = outcome(trade);
    const result = value(trade);
    for (const key of keys.length === 1 ? keys : new Set(keys)) {
      let group = groups.get(key);
      if (!group) {
        group = { ...outcomeSums(), trades: [], results: [] };
        groups.set(key, group);
      }
      group.trades.push(trade);
      group.results.push(result);
      group.counts[kind] += 1;
      group.sums[kind] += result;
    }
  }
  return groups;
}

function edgeGroup(dimension: Dimension, key: string, group: KeyTrades, minTrades: number): EdgeGroup {
  const { trades, results } = group;
  return {
    dimension: dimension.id,
    dimensionTitle: dimension.title,
    key,
    trades,
    ...groupFigures(group),
    score: tScore(results),
    ...reliabilityOf(trades, minTrades, [dimension]),
    fewWeeks: fewWeeksOf(trades, [dimension]),
  };
}

export function groupFigures(sums: OutcomeSums): Pick<EdgeGroup, 'winRate' | 'total' | 'average' | 'profitFactor'> {
  const { netPnl, winRate, profitFactor, expectancy } = resultFigures(sums);
  return { winRate, total: netPnl, average: expectancy, profitFactor };
}
