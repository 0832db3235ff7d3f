import { isRecord } from '../values/checks';
import { findContract } from './contracts';

/** Whether the pages count a micro contract under its full-size market; the trade keeps its own symbol. */
export type SymbolGrouping = { groupMicros: boolean };
export const DEFAULT_SYMBOL_GROUPING: SymbolGrouping = { groupMicros: false };

export function isSymbolGrouping(value: unknown): value is SymbolGrouping {
  return isRecord(value) && typeof value.groupMicros === 'boolean';
}

let active = DEFAULT_SYMBOL_GROUPING;

/** Makes the grouping active; it stores nothing. */
export function setSymbolGrouping(settings: SymbolGrouping): void {
  active = settings;
}

/** The market that a symbol counts under. */
export function marketOf(symbol: string): string {
  return (active.groupMicros ? findContract(symbol)?.fullSizeRoot : undefined) ?? symbol;
}
