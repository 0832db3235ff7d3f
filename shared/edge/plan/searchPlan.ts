import { pickPlan } from '../simulation/planGains';
import { type RunInput, runRules } from '../simulation/runRules';
import type { PlanQuestion } from './planQuestion';
import { NO_RULES, type PlanRules, simParamsOf } from './tradingPlan';

/** The best plan: how many of the suggested groups it takes up, and its other rules. */
export type FoundPlan = { focus: number; avoid: number; rules: PlanRules };

/** Tries every mix of what is offered, and answers the one that beats the trades as traded on most, if any does. */
export function searchPlan(question: PlanQuestion): FoundPlan | null {
  const { balance, minTrades, trades, partial, offers, focused, notAvoided } = question;
  const mixes = mixesOf(offers);
  const candidates = notAvoided.flatMap((isOpen, avoid) =>
    focused.flatMap((isFocused, focus) => {
      const isKept = isOpen.map((open, place) => open & (isFocused[place] ?? 0));
      const kept = only(trades, isKept);
      const keptPartial = partial && only(partial, isKept);
      return mixes.map((rules) => {
        const input = rules.partial && keptPartial ? keptPartial : kept;
        return { focus, avoid, rules, result: runRules(input, simParamsOf(rules, balance)) };
      });
    }),
  );
  const asTraded = runRules(trades, simParamsOf(NO_RULES, balance));
  const found = pickPlan(
    asTraded,
    candidates.filter(({ result }) => result.taken >= minTrades),
  );
  return found ? { focus: found.focus, avoid: found.avoid, rules: found.rules } : null;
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

function only({ days, results, rs }: RunInput, isKept: Uint8Array): RunInput {
  const keeps = (_: number, place: number) => isKept[place] === 1;
  return { days: days.filter(keeps), results: results.filter(keeps), rs: rs.filter(keeps) };
}
