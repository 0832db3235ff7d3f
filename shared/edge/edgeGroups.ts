import { performanceStats } from '../stats/performanceStats';
import type { ValueFunction } from '../stats/valueFunction';
import type { StoredTrade } from '../trades/trade';
import type { Dimension } from './dimension';
import { daysSpanned, yearsSpanned } from './spans';
import { tScore } from './tScore';

/** The trades that share a key of a dimension, in figures. */
export type EdgeGroup = {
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
  reliable: boolean;
  /** Why a group isn't reliable. */
  thin?: 'fewTrades' | 'oneYear';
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
  const groups = [...tradesByKey(trades, dimension)].map(([key, group]) =>
    edgeGroup(dimension, key, group, value, minTrades),
  );
  const { order } = dimension;
  if (!order) return groups.sort((a, b) => b.score - a.score);
  const places = new Map(order.map((key, place) => [key, place]));
  const placeOf = ({ key }: EdgeGroup) => places.get(key) ?? order.length;
  return groups.sort((a, b) => placeOf(a) - placeOf(b) || a.key.localeCompare(b.key));
}

function tradesByKey(trades: readonly StoredTrade[], { keysOf }: Dimension): Map<string, StoredTrade[]> {
  const groups = new Map<string, StoredTrade[]>();
  for (const trade of trades) {
    for (const key of new Set(keysOf(trade))) {
      const group = groups.get(key);
      if (group) group.push(trade);
      else groups.set(key, [trade]);
    }
  }
  return groups;
}

function edgeGroup(
  { id, title, seasonal, minWeeks = 0 }: Dimension,
  key: string,
  trades: StoredTrade[],
  value: ValueFunction,
  minTrades: number,
): EdgeGroup {
  const stats = performanceStats(trades, value);
  const isOneYear = seasonal === true && yearsSpanned(trades) < 2;
  const thin = trades.length < minTrades ? 'fewTrades' : isOneYear ? 'oneYear' : undefined;
  // Each day of a weekday lies in another week.
  const weeks = minWeeks > 0 ? daysSpanned(trades) : 0;
  return {
    dimension: id,
    dimensionTitle: title,
    key,
    trades,
    winRate: stats.winRate,
    total: stats.netPnl,
    average: stats.expectancy,
    profitFactor: stats.profitFactor,
    score: tScore(trades.map(value)),
    reliable: thin === undefined,
    thin,
    fewWeeks: weeks < minWeeks ? { weeks, needed: minWeeks } : undefined,
  };
}
