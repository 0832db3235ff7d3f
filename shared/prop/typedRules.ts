import type { PropRules } from './propRules';

/** The limits that mean the same in an evaluation and in the funded account after it. */
export const LASTING_LIMITS: readonly string[] = ['drawdown', 'dailyLossLimit', 'dailyLossBreaches', 'maxContracts'];

/** What the trader typed in place of the firm's own numbers, by the names of the rules. */
export function typedRules(rules: PropRules, firmsOwn: Partial<PropRules>): [string, unknown][] {
  const own = new Map<string, unknown>(Object.entries(firmsOwn));
  return Object.entries(rules).filter(([rule, value]) => JSON.stringify(value) !== JSON.stringify(own.get(rule)));
}
