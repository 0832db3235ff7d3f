/*
 * Puts the outcome of planning into sentences for the trader: why a group is in the plan, how the
 * plan compares with the trades as made, why there is none, and how its groups combine. The
 * functions keep no state and change nothing; they choose words for figures that were worked out
 * before. Helpers return fragments without a full stop, because their callers set them into longer
 * sentences.
 */
import { isCombo } from '../combineDimensions';
import type { Dimension } from '../dimension';
import type { EdgeGroup } from '../edgeGroups';
import { neededTitles } from '../groupRules';
import type { PlanGains } from '../simulation/planGains';
import { netPerDrawdown } from '../simulation/planGains';
import type { SimRun } from '../simulation/simulate';
import { type GroupRef, type PlanChoice, sameGroup } from './choices';
import { rulesOf } from './tradingPlan';

/** Why the plan focuses on a group or avoids it. */
export function whyOf(
  group: EdgeGroup,
  state: 'focus' | 'avoid',
  choices: readonly PlanChoice[],
  minTrades: number,
): string {
  // The trader's own choice has to be tested first: the reasons below say that a group was picked
  // for its results, which wouldn't hold for one set by hand.
  if (choices.some((choice) => sameGroup(choice, group))) return `Set by you${cautionOf(group, minTrades)}.`;
  if (state === 'focus') return 'Why: one of the strongest groups; trading only these made the plan better.';
  return isCombo(group.dimension)
    ? 'Why: a combination likely to lose; skipping it made the plan better.'
    : 'Why: one of the weakest groups; skipping it made the plan better.';
}

/**
 * The text brings its own colon, so an empty one still leaves "Set by you." whole. Having no
 * trades is tested before thin, and any thin value other than oneYear reads as too few trades.
 */
function cautionOf({ trades, thin }: EdgeGroup, minTrades: number): string {
  if (trades.length === 0) return ': no trades in this view';
  if (thin === 'oneYear') return ': mostly one year, not yet a seasonal pattern';
  return thin ? `: fewer than ${minTrades} trades, so expect little from it` : '';
}

type Run = Pick<SimRun, 'net' | 'maxDrawdown'>;

/** What a plan that is better on something gains, and what it costs. */
export function verdict(asTraded: Run, planned: Run, gains: PlanGains, hasOwnGroups: boolean): string {
  // A gain that is false stays false through && and is filtered out. The sign of the planned net
  // picks the words: from -100 to -40 is "a smaller loss", from 100 to 200 "more profit".
  const gained = [
    gains.net && (planned.net > 0 ? 'more profit' : 'a smaller loss'),
    gains.drawdown && 'a smaller drawdown',
    gains.ratio && `${planned.net > 0 ? 'more made' : 'less lost'} for each $1 of drawdown`,
  ].filter((gain) => gain !== false);
  // Leaves before the losses are worked out: what is better on all three has none to tell.
  if (gains.count === 3) return `Better on all three: ${listed(gained)}.`;
  // Compared anew rather than taken as the opposite of the gains, since an equal figure is
  // neither. From a net of 100 to 120 with no drawdown in either run, only "more profit" is told
  // and no "but" follows.
  const lost = [
    planned.net < asTraded.net && smallerNet(asTraded, planned),
    planned.maxDrawdown > asTraded.maxDrawdown && 'a bigger drawdown',
    netPerDrawdown(planned) < netPerDrawdown(asTraded) &&
      `${planned.net < 0 ? 'more lost' : 'less made'} for each $1 of drawdown`,
  ].filter((loss) => loss !== false);
  const but = lost.length > 0 ? `, but ${listed(lost)}` : '';
  const tried = hasOwnGroups ? 'with the groups you set' : 'that was tried';
  return `Better on ${gains.count} of 3: ${listed(gained)}${but}. No plan ${tried} was better on all three.`;
}

/**
 * Expects a planned net below the traded one. Then a planned net of 0 or more means that a profit
 * shrank; from -100 to -150 is "a bigger loss", and from 100 to -10 "a loss".
 */
function smallerNet(asTraded: Run, planned: Run): string {
  if (planned.net >= 0) return 'less profit (it risks less or takes fewer trades)';
  return asTraded.net < 0 ? 'a bigger loss' : 'a loss';
}

/** What to do while nothing makes a plan. */
export function noPlanText(hasLost: boolean, isRiskHigh: boolean): string {
  const goOn = isRiskHigh ? 'Keep risk small' : 'Keep trading as you are';
  // A loss decides the advice by itself; isRiskHigh counts only where nothing was lost.
  const advice = hasLost ? 'They lost money: keep risk small' : goOn;
  return `Nothing in these trades stands out enough for a plan. ${advice}, and look again with more trades.`;
}

/** Why there is no plan while the groups that the trader set hold one back. */
export function heldBackText(beatenByFewerThan: number | null): string {
  const but =
    beatenByFewerThan === null ? '' : `, except with fewer than ${beatenByFewerThan} trades, too few to go by`;
  return `No plan with the groups you set beats how you traded on net, max drawdown or net ÷ drawdown${but}: change them, or reset to suggested.`;
}

/** How groups of several kinds go together; null where a trade may be in any. */
export function focusNote(groups: readonly GroupRef[], dimensions: readonly Dimension[]): string | null {
  // In lower case because the titles land in the middle of a sentence.
  const kinds = neededTitles(dimensions, rulesOf(groups)).map((title) => title.toLowerCase());
  if (kinds.length < 2) return null;
  // A kind can itself be a choice, as in "weekday · side or side". A plain "and" after it could be
  // read as part of that choice, so ", and " sets the kinds apart.
  const all = kinds.some((kind) => kind.includes(' or ')) ? kinds.join(', and ') : listed(kinds);
  return `A trade must be in one of these of each kind: ${all}.`;
}

/** "a, b and c". */
function listed(items: readonly string[]): string {
  // One item stands alone and an empty list gives an empty text; two are joined by "and" without a
  // comma.
  return items.length < 2 ? items.join('') : `${items.slice(0, -1).join(', ')} and ${items.at(-1)}`;
}
