import { byEntry } from '../trades/entryOrder';
import type { StoredTrade } from '../trades/trade';
import { isCombo } from './combineDimensions';
import { type Dimension, type KeyTest, keyTest } from './dimension';
import { dimensionById, partsById } from './dimensionById';

/** Keys by the id of their dimension. */
export type GroupRules = Readonly<Record<string, readonly string[]>>;

type Rule = {
  dimension: Dimension;
  /** The dimension itself, or those that it combines. */
  parts: readonly Dimension[];
  keys: readonly string[];
  /** One for each key. */
  tests: readonly KeyTest[];
};

/** Rules to keep of which a trade must pass one. */
type Need = {
  title: string;
  isMet: KeyTest;
  /** Whether the trade has any key at all of what the trader notes for it. */
  isTold: KeyTest;
};

/**
 * Why the rules leave trades out. A trade must meet every need that the keys to keep make, and have none of those to
 * skip. Rules whose dimension is gone leave out nothing.
 */
export function groupRuleReasons(
  trades: readonly StoredTrade[],
  dimensions: readonly Dimension[],
  keep: GroupRules,
  skip: GroupRules,
): Map<StoredTrade, string> {
  const needs = needsOf(dimensions, keep);
  const skipping = rulesOf(dimensions, skip);
  const reasons = new Map<StoredTrade, string>();
  if (needs.length + skipping.length === 0) return reasons;
  for (const trade of trades) {
    const missed = needs.find(({ isMet }) => !isMet(trade));
    const caught = missed ? undefined : skipping.find(({ tests }) => hasAny(tests, trade));
    if (missed) reasons.set(trade, `Not in: ${missed.title}`);
    else if (caught) reasons.set(trade, `Avoided: ${nameIn(trade, caught)}`);
  }
  return reasons;
}

/** Tells the trades that the rules keep. */
export function groupRuleTest(dimensions: readonly Dimension[], keep: GroupRules, skip: GroupRules): KeyTest {
  const needs = needsOf(dimensions, keep);
  const skipping = rulesOf(dimensions, skip).flatMap(({ tests }) => tests);
  return (trade) => needs.every(({ isMet }) => isMet(trade)) && !hasAny(skipping, trade);
}

/** Of what a trade must have one of the keys to keep: "Weekday", or "Side or Side · Weekday" where either will do. */
export function neededTitles(dimensions: readonly Dimension[], keep: GroupRules): string[] {
  return needsOf(dimensions, keep).map(({ title }) => title);
}

/** The first trade of which the trader noted what the keys to keep ask for. */
export type FirstTold = { title: string; trade: StoredTrade };

/**
 * From which trade on the keys to keep can be told from the others; null when no trade came before. A list that is new
 * says nothing of the years without it.
 */
export function keptSince(
  trades: readonly StoredTrade[],
  dimensions: readonly Dimension[],
  keep: GroupRules,
): FirstTold | null {
  const firstOf = (isMeant: KeyTest) =>
    trades.reduce<StoredTrade | null>(
      (first, trade) => ((!first || byEntry(trade, first) < 0) && isMeant(trade) ? trade : first),
      null,
    );
  const starts = needsOf(dimensions, keep).flatMap(({ title, isTold }) => {
    const trade = firstOf(isTold);
    return trade ? [{ title, trade }] : [];
  });
  const last = starts.sort((a, b) => byEntry(b.trade, a.trade))[0];
  return last && last.trade !== firstOf(() => true) ? last : null;
}

/** A trade must have one of the keys of every dimension that names some, but only one of those that are alternatives. */
function needsOf(dimensions: readonly Dimension[], keep: GroupRules): Need[] {
  const rules = rulesOf(dimensions, keep);
  const needs = rules.map((rule) => rules.filter((other) => areAlternatives(rule, other)));
  return needs.filter(isNotImplied).map((ways) => {
    const tests = ways.flatMap(({ tests }) => tests);
    return {
      title: ways.map(({ dimension }) => dimension.title).join(' or '),
      isMet: (trade) => hasAny(tests, trade),
      isTold: (trade) =>
        ways.some(({ parts }) => parts.every(({ isNoted, keysOf }) => !isNoted || keysOf(trade).length > 0)),
    };
  });
}

/**
 * Combinations are ways to trade, such as "Reversal · 10:00–11:00" and "Short · CL", and hardly a trade is in two of
 * them. Nor can it be in several groups of most dimensions.
 */
function areAlternatives({ parts }: Rule, other: Rule): boolean {
  return (parts.length > 1 && other.parts.length > 1) || other.parts.some((part) => parts.includes(part));
}

/** Whoever meets a need with fewer ways, or the same one before, meets this one too. */
function isNotImplied(ways: readonly Rule[], at: number, needs: readonly (readonly Rule[])[]): boolean {
  return !needs.some(
    (other, place) =>
      (other.length < ways.length || (other.length === ways.length && place < at)) &&
      other.every((rule) => ways.includes(rule)),
  );
}

function rulesOf(dimensions: readonly Dimension[], rules: GroupRules): Rule[] {
  return Object.entries(rules).flatMap(([id, keys]) => {
    const dimension = keys.length > 0 ? dimensionById(dimensions, id) : undefined;
    if (!dimension) return [];
    return [{ dimension, parts: partsById(dimensions, id), keys, tests: keys.map((key) => keyTest(dimension, key)) }];
  });
}

function hasAny(tests: readonly KeyTest[], trade: StoredTrade): boolean {
  return tests.some((test) => test(trade));
}

/** Of several keys to skip the first one that the trade has. */
function nameIn(trade: StoredTrade, { dimension, keys, tests }: Rule): string {
  const key =
    keys.length === 1
      ? keys[0]
      : (dimension.keysOf(trade).find((key) => keys.includes(key)) ?? keys.find((_, place) => tests[place]?.(trade)));
  return isCombo(dimension.id) ? `${key}` : `${dimension.title} ${key}`;
}
