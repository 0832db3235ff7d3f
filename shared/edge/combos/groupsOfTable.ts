/*
 * Turns a finished key table back into groups for each dimension. It works out the result of every
 * trade up front, gathers the trades, results and outcome sums of each key, and lets `groupsOf`
 * make the groups from them. Trades, results and outcomes are all looked up by a trade's place, so
 * `trades` and `dimensions` must stand in the same order as when the table was made. Each `yield`
 * lets the caller pause between two steps.
 */
import type { ValueFunction } from '../../stats/valueFunction';
import type { StoredTrade } from '../../trades/trade';
import type { InParts } from '../../values/inParts';
import type { Dimension } from '../dimension';
import { type EdgeGroup, groupsOf, type KeyTrades } from '../edgeGroups';
import { type ComboTable, LOST, WON } from './comboTable';
import { tradesByKey } from './tradesByKey';

export type DimensionGroups = { dimension: Dimension; groups: EdgeGroup[] };

/**
 * The groups of every dimension, as `edgeGroups` makes them for one. The table, made of the same lists, has the keys and
 * outcomes ready: with 50,000 trades that saves a second.
 */
export function* groupsOfTable(
  table: ComboTable,
  trades: readonly StoredTrade[],
  dimensions: readonly Dimension[],
  value: ValueFunction,
  minTrades: number,
): InParts<DimensionGroups[]> {
  const results = Float64Array.from(trades, value);
  yield;
  const byKey = dimensions.map(() => new Map<string, KeyTrades>());
  // The places of a key rise, so its trades keep the order they have in `trades`.
  for (const [number, places] of tradesByKey(table).entries()) {
    yield;
    const known = table.keys[number];
    if (known) byKey[known.dimension]?.set(known.key, tradesAt(places, trades, results, table));
  }
  const found: DimensionGroups[] = [];
  for (const [place, dimension] of dimensions.entries()) {
    yield;
    found.push({ dimension, groups: groupsOf(dimension, byKey[place] ?? new Map(), minTrades) });
  }
  return found;
}

function tradesAt(
  places: Int32Array,
  trades: readonly StoredTrade[],
  results: Float64Array,
  { outcomes }: ComboTable,
): KeyTrades {
  const own: Pick<KeyTrades, 'trades' | 'results'> = { trades: [], results: [] };
  // Indexed by outcome: 0 is breakeven, `WON` and `LOST` are the other two, as `byOutcome` reads
  // them back.
  const counts = [0, 0, 0];
  const sums = [0, 0, 0];
  for (const place of places) {
    const trade = trades[place];
    if (!trade) continue;
    const outcome = outcomes[place] ?? 0;
    const result = results[place] ?? 0;
    own.trades.push(trade);
    own.results.push(result);
    counts[outcome] = (counts[outcome] ?? 0) + 1;
    sums[outcome] = (sums[outcome] ?? 0) + result;
  }
  const byOutcome = (of: readonly number[]) => ({ win: of[WON] ?? 0, loss: of[LOST] ?? 0, breakeven: of[0] ?? 0 });
  return { ...own, counts: byOutcome(counts), sums: byOutcome(sums) };
}
