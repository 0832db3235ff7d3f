import type { StoredTrade } from '../trades/trade';
import { isCombo } from './combineDimensions';
import type { Dimension } from './dimension';
import { dimensionById } from './dimensionById';

/** Keys by the id of their dimension. */
export type GroupRules = Readonly<Record<string, readonly string[]>>;

type Rule = { dimension: Dimension; keys: ReadonlySet<string> };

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
    const reason = missing(trade, keeping) ?? avoided(trade, skipping);
    if (reason !== undefined) reasons.set(trade, reason);
  }
  return reasons;
}

/** The trades that the rules keep. */
export function applyGroupRules(
  trades: readonly StoredTrade[],
  dimensions: readonly Dimension[],
  keep: GroupRules,
  skip: GroupRules,
): StoredTrade[] {
  const reasons = groupRuleReasons(trades, dimensions, keep, skip);
  return trades.filter((trade) => !reasons.has(trade));
}

function rulesOf(dimensions: readonly Dimension[], rules: GroupRules): Rule[] {
  return Object.entries(rules).flatMap(([id, keys]) => {
    const dimension = keys.length > 0 ? dimensionById(dimensions, id) : undefined;
    return dimension ? [{ dimension, keys: new Set(keys) }] : [];
  });
}

function missing(trade: StoredTrade, rules: readonly Rule[]): string | undefined {
  const rule = rules.find((rule) => !isIn(trade, rule));
  return rule && `Not in: ${rule.dimension.title}`;
}

function avoided(trade: StoredTrade, rules: readonly Rule[]): string | undefined {
  for (const { dimension, keys } of rules) {
    const key = isIn(trade, { dimension, keys }) ? dimension.keysOf(trade).find((key) => keys.has(key)) : undefined;
    if (key !== undefined) return `Avoided: ${isCombo(dimension.id) ? key : `${dimension.title} ${key}`}`;
  }
  return undefined;
}

function isIn(trade: StoredTrade, { dimension, keys }: Rule): boolean {
  const { has } = dimension;
  if (!has) return dimension.keysOf(trade).some((key) => keys.has(key));
  for (const key of keys) if (has(trade, key)) return true;
  return false;
}
