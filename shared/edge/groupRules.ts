import type { StoredTrade } from '../trades/trade';
import { isCombo } from './combineDimensions';
import { type Dimension, type KeyTest, keyTest } from './dimension';
import { dimensionById } from './dimensionById';

/** Keys by the id of their dimension. */
export type GroupRules = Readonly<Record<string, readonly string[]>>;

type Rule = { dimension: Dimension; keys: readonly string[]; isIn: KeyTest };

/**
 * Why the rules leave trades out. A trade must have one of the keys to keep in each dimension that names some, and none
 * of those to skip. Rules whose dimension is gone leave out nothing.
 */
export function groupRuleReasons(
  trades: readonly StoredTrade[],
  dimensions: readonly Dimension[],
  keep: GroupRules,
  skip: GroupRules,
): Map<StoredTrade, string> {
  const keeping = rulesOf(dimensions, keep);
  const skipping = rulesOf(dimensions, skip);
  const reasons = new Map<StoredTrade, string>();
  if (keeping.length + skipping.length === 0) return reasons;
  for (const trade of trades) {
    const missed = keeping.find(({ isIn }) => !isIn(trade));
    const caught = missed ? undefined : skipping.find(({ isIn }) => isIn(trade));
    if (missed) reasons.set(trade, `Not in: ${missed.dimension.title}`);
    else if (caught) reasons.set(trade, `Avoided: ${nameIn(trade, caught)}`);
  }
  return reasons;
}

/** Tells the trades that the rules keep. */
export function groupRuleTest(dimensions: readonly Dimension[], keep: GroupRules, skip: GroupRules): KeyTest {
  const keeping = rulesOf(dimensions, keep);
  const skipping = rulesOf(dimensions, skip);
  return (trade) => keeping.every(({ isIn }) => isIn(trade)) && !skipping.some(({ isIn }) => isIn(trade));
}

function rulesOf(dimensions: readonly Dimension[], rules: GroupRules): Rule[] {
  return Object.entries(rules).flatMap(([id, keys]) => {
    const dimension = keys.length > 0 ? dimensionById(dimensions, id) : undefined;
    if (!dimension) return [];
    const tests = keys.map((key) => keyTest(dimension, key));
    return [{ dimension, keys, isIn: (trade) => tests.some((test) => test(trade)) }];
  });
}

/** Of several keys to skip the first one that the trade has. */
function nameIn(trade: StoredTrade, { dimension, keys }: Rule): string {
  const key = keys.length === 1 ? keys[0] : dimension.keysOf(trade).find((key) => keys.includes(key));
  return isCombo(dimension.id) ? `${key}` : `${dimension.title} ${key}`;
}
