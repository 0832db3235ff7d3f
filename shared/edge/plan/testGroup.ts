import type { EdgeGroup } from '../edgeGroups';

/** A reliable group of no trades, in which only what a test names matters. */
export function testGroup(fields: Partial<EdgeGroup> = {}): EdgeGroup {
  return {
    dimension: 'weekday',
    dimensionTitle: 'Weekday',
    key: 'Monday',
    trades: [],
    winRate: null,
    total: 0,
    average: null,
    profitFactor: null,
    score: 0,
    reliable: true,
    ...fields,
  };
}
