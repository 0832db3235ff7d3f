import { bestPlan, type Judged, pickPlan, planGains } from '../simulation/planGains';
import { onlyKept, runRules } from '../simulation/runRules';
import type { PlanQuestion } from './planQuestion';
import { NO_RULES, type PlanRules, simParamsOf } from './tradingPlan';

/** The best plan: how many of the suggested groups it takes up, and its other rules. */
type FoundPlan = Judged & { focus: number; avoid: number; rules: PlanRules };

export type PlanSearch = {
  plan: FoundPlan | null;
  /** Plans beat the trades as traded that take too few to prove anything. */
  isBeatenByFew: boolean;
};

/** Tries every mix of what is offered for the one that beats the trades as traded on most, if any does. */
export function searchPlan(question: PlanQuestion): PlanSearch {
  const { balance, minTrades, trades, partial, offers, focused, notAvoided } = question;
  const mixes = mixesOf(offers);
  const candidates = notAvoided.flatMap(({ avoid, isOpen }) =>
    focused.flatMap((isFocused, focus) => {
      const isKept = isOpen.map((open, place) => open & (isFocused[place] ?? 0));
      const kept = onlyKept(trades, isKept);
      const keptPartial = partial && onlyKept(partial, isKept);
      return mixes.map((rules) => {
        const input = rules.partial && keptPartial ? keptPartial : kept;
        return { focus, avoid, rules, result: runRules(input, simParamsOf(rules, balance)) };
      });
    }),
  );
  const asTraded = runRules(trades, simParamsOf(NO_RULES, balance));
  const telling = candidates.filter(({ result }) => result.taken >= minTrades);
  const few = candidates.filter(({ result }) => result.taken > 0 && result.taken < minTrades);
  return {
    plan: pickPlan(asTraded, telling) ?? null,
    isBeatenByFew: few.some(({ result }) => planGains(asTraded, result).count > 0),
  };
}

/** The search in so many parts or fewer, which can run side by side. */
export function splitSearch(question: PlanQuestion, parts: number): PlanQuestion[] {
  const { notAvoided } = question;
  const size = Math.ceil(notAvoided.length / parts);
  const starts = notAvoided.flatMap((_, place) => (place % size === 0 ? [place] : []));
  return starts.map((start) => ({ ...question, notAvoided: notAvoided.slice(start, start + size) }));
}

/** The plan that the whole search would have found, from what its parts found. */
export function joinSearch(found: readonly PlanSearch[]): PlanSearch {
  return {
    plan: bestPlan(found.flatMap(({ plan }) => plan ?? [])) ?? null,
    isBeatenByFew: found.some(({ isBeatenByFew }) => isBeatenByFew),
  };
}

/** Every rule without and with what is offered; of equal plans the earlier one, with fewer rules, is picked. */
function mixesOf(offers: PlanRules): PlanRules[] {
  const { riskShare, maxTradesPerDay, dailyLossLimitR, dailyProfitTargetR, partial } = offers;
  let mixes: PlanRules[] = [NO_RULES];
  const offer = (rule: Partial<PlanRules>, isOffered: boolean) => {
    if (isOffered) mixes = mixes.flatMap((mix) => [mix, { ...mix, ...rule }]);
  };
  offer({ maxTradesPerDay }, maxTradesPerDay !== null);
  offer({ riskShare }, riskShare > 0);
  offer({ dailyLossLimitR }, dailyLossLimitR !== null);
  offer({ dailyProfitTargetR }, dailyProfitTargetR !== null);
  offer({ partial }, partial !== null);
  return mixes;
}
