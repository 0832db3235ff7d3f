import type { Journal } from '../main/store/database';
import type { StoredTrade } from '../shared/trades/trade';
import type { Price } from './prices';

/** What every subject of the sample journal is given to add its records to. */
export type Sample = {
  journal: Journal;
  /** As the journal holds them, first trade first. */
  trades: readonly StoredTrade[];
  /** By contract, on the exchange's clock. */
  prices: ReadonlyMap<string, readonly Price[]>;
  /** The subject's own numbers: a change in one leaves the others as they were. */
  random: () => number;
};

export function pick<T>(items: readonly [T, ...T[]], random: () => number): T {
  return items[Math.floor(random() * items.length)] ?? items[0];
}
