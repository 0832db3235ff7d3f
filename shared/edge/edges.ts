/*
 * Describes saved edges and the commands that change them, with guards that tell whether an
 * unknown value is one. A command is judged by its type, and a new filter goes on to the filter's
 * own guard.
 */
import { emptyTagFilter, isTradeFilter, type TradeFilter } from '../trades/tradeFilter';
import { isId, isRecord } from '../values/checks';

/** The conditions of a saved edge: a filter for all of time. */
export type EdgeFilter = Omit<TradeFilter, 'date'>;

/** A named combination of conditions that the trader studies. */
export type Edge = { id: number; name: string; filter: EdgeFilter };

export type EdgeCommand =
  | { type: 'add'; name: string }
  | { type: 'rename'; id: number; name: string }
  | { type: 'setFilter'; id: number; filter: EdgeFilter }
  | { type: 'delete'; id: number };

/**
 * Stands in for the missing date, since isTradeFilter judges whole filters only.
 */
const ANY_DATE: TradeFilter['date'] = { preset: 'all', anchor: '2000-01-01', from: '2000-01-01', to: '2000-01-01' };

export function emptyEdgeFilter(): EdgeFilter {
  return { accounts: [], symbols: [], side: 'all', type: 'all', tags: emptyTagFilter() };
}

export function isEdgeFilter(value: unknown): value is EdgeFilter {
  // The date must be refused first: the spread would replace even a malformed one with ANY_DATE,
  // and the filter would pass.
  return isRecord(value) && !('date' in value) && isTradeFilter({ ...value, date: ANY_DATE });
}

export function isEdgeCommand(value: unknown): value is EdgeCommand {
  if (!isRecord(value)) return false;
  switch (value.type) {
    case 'add':
      return typeof value.name === 'string';
    case 'rename':
      return isId(value.id) && typeof value.name === 'string';
    case 'setFilter':
      return isId(value.id) && isEdgeFilter(value.filter);
    case 'delete':
      return isId(value.id);
    default:
      return false;
  }
}
