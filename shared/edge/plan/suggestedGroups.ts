import type { ValueFunction } from '../../stats/valueFunction';
import type { StoredTrade } from '../../trades/trade';
import type { InParts } from '../../values/inParts';
import type { Dimension, KeyTest, SuggestedRule } from '../dimension';
import { partsById } from '../dimensionById';
import type { EdgeGroup } from '../edgeGroups';
import { surelyLost, sureness } from '../sureness';
import { type PlanChoice, sameGroup } from './choices';
import type { PlanGroups } from './planQuestion';

const FROM_RANKS = 3;
const FROM_COMBOS = 2;

/** The groups that a plan may try by itself: with them it leaves out only trades that surely lost money. */
export function* sureGroups(
  ranked: { best: readonly EdgeGroup[]; worst: readonly EdgeGroup[] },
  likelyLosses: readonly EdgeGroup[],
  trades: readonly StoredTrade[],
  value: ValueFunction,
  minTrades: number,
): InParts<PlanGroups<EdgeGroup>> {
  const isSure = lossTest(trades, () => true, value, minTrades);
  const strong = ranked.best.filter(({ score }) => sureness(score) === 'strong');
  return {
    focus: yield* firstOf(strong, FROM_RANKS, isSure('focus')),
    avoid: [
      ...(yield* firstOf(ranked.worst, FROM_RANKS, isSure('avoid'))),
      ...(yield* firstOf(likelyLosses, FROM_COMBOS, isSure('avoid'))),
    ],
  };
}

/** Tells the groups with which a rule leaves out only trades that surely lost, of those that are kept otherwise. */
function lossTest(trades: readonly StoredTrade[], isKept: KeyTest, value: ValueFunction, minTrades: number) {
  const outside = (group: EdgeGroup) => {
    const own = new Set(group.trades);
    return trades.filter((trade) => !own.has(trade));
  };
  return (rule: SuggestedRule) => (group: EdgeGroup) => {
    const leftOut = rule === 'avoid' ? group.trades : outside(group);
    return surelyLost(leftOut.filter(isKept).map(value), minTrades);
  };
}

function* firstOf(
  groups: readonly EdgeGroup[],
  count: number,
  isSure: (group: EdgeGroup) => boolean,
): InParts<EdgeGroup[]> {
  const found: EdgeGroup[] = [];
  for (const group of groups) {
    if (found.length === count) break;
    yield;
    if (!group.fewWeeks && isSure(group)) found.push(group);
  }
  return found;
}

/**
 * Those of them that the trader's choices leave open. Beside a group to focus on, another one of its breakdown would let
 * in trades that the trader doesn't want, or leave out what was asked for. And what lost elsewhere may have earned among
 * the trades that the choices keep. Months are never suggested: two Novembers that lost are chance more often than a
 * season. No group is replaced by the next one, which is chance more often still.
 */
export function* suggestedGroups(
  { focus, avoid }: PlanGroups<EdgeGroup>,
  choices: readonly PlanChoice[],
  dimensions: readonly Dimension[],
  trades: readonly StoredTrade[],
  /** Tells the trades that the choices keep. */
  isKept: KeyTest,
  value: ValueFunction,
  minTrades: number,
): InParts<PlanGroups<EdgeGroup>> {
  const focused = choices
    .filter(({ choice }) => choice === 'focus')
    .flatMap(({ dimension }) => partsById(dimensions, dimension));
  const isOpen = (group: EdgeGroup) =>
    !choices.some((choice) => sameGroup(choice, group)) &&
    !focused.some(({ id }) => id === group.dimension) &&
    !partsById(dimensions, group.dimension).some(({ seasonal }) => seasonal);
  const isSure = lossTest(trades, isKept, value, minTrades);
  return {
    focus: yield* firstOf(focus.filter(isOpen), focus.length, isSure('focus')),
    avoid: yield* firstOf(avoid.filter(isOpen), avoid.length, isSure('avoid')),
  };
}
