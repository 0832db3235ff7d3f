import type { TradeValue } from './trade';

export const MAX_VALUE_NAME_LENGTH = 40;

type WithValues = { values: readonly TradeValue[] };

/** What is wrong with a value's name, in words for the trader. */
export function valueNameProblem(name: string): string | undefined {
  const trimmed = name.trim();
  if (trimmed === '') return 'Enter a name.';
  if (!/^[A-Za-z]/.test(trimmed)) return 'Start the name with a letter.';
  // An order note could not carry such a name: these characters separate its parts.
  if (/[:;=|]/.test(trimmed)) return 'Leave out : ; = and |.';
  if (trimmed.length > MAX_VALUE_NAME_LENGTH) return `Keep names to ${MAX_VALUE_NAME_LENGTH} characters or fewer.`;
  return undefined;
}

/** Every value name on the trades, once whatever its case, under the first spelling met. */
export function valueNamesOf(trades: readonly WithValues[]): string[] {
  const names = new Map<string, string>();
  // Ten years of trades repeat a handful of spellings; each needs its lower case only once.
  const spellings = new Set<string>();
  for (const trade of trades) {
    for (const { name } of trade.values) {
      if (spellings.has(name)) continue;
      spellings.add(name);
      const key = name.toLowerCase();
      if (!names.has(key)) names.set(key, name);
    }
  }
  return [...names.values()].sort(byName.compare);
}

// biome-ignore lint/suspicious/noShadowRestrictedNames: a module has no valueOf of its own to hide
export function valueOf(trade: WithValues, name: string): number | undefined {
  // The spelling nearly always fits as it is, in every row of a long list.
  return trade.values.find((value) => value.name === name || value.name.toLowerCase() === name.toLowerCase())?.value;
}

const byName = new Intl.Collator(undefined, { sensitivity: 'base' });
