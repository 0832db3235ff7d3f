import type { TagGroupKind } from '../trades/tags';
import type { StoredTrade } from '../trades/trade';

/**
 * One way of sorting trades into groups. Ids and keys are kept in saved plans and rules, so that their texts never
 * change.
 */
export type Dimension = {
  id: string;
  title: string;
  /** None, one or several groups; one that comes twice counts once. */
  keysOf: (trade: StoredTrade) => readonly string[];
  /** Tells the trades that have a key, where that is far quicker than to list all their keys. `keyTest` asks for it. */
  testFor?: (key: string) => KeyTest;
  /** What kind of list the trader keeps its keys in, if in one. */
  listKind?: TagGroupKind;
  /** The trader may have noted it only from some day on; all others can be told of every trade. */
  isNoted?: true;
  /** In which its groups are listed; without it they are listed by score. */
  order?: readonly string[];
  /** From how many weeks a group needs trades before it is acted on. */
  minWeeks?: number;
  /** Its groups need trades of two years to be reliable. */
  seasonal?: boolean;
  /** Whether combinations with a key are looked for; without it, with every one. */
  combines?: (key: string) => boolean;
  /** Whether a rule may be suggested for a key; without it, for every one. The trader can set them all. */
  suggests?: (key: string, rule: SuggestedRule) => boolean;
};

/** To take only trades that have a key, or to leave them out. */
export type SuggestedRule = 'focus' | 'avoid';

export type KeyTest = (trade: StoredTrade) => boolean;

/** Tells the trades that have the key. */
export function keyTest({ testFor, keysOf }: Dimension, key: string): KeyTest {
  return testFor ? testFor(key) : (trade) => keysOf(trade).includes(key);
}

/** Joins titles and keys of several dimensions. */
export const KEY_SEPARATOR = ' · ';
