import { roundCents } from '../values/money';
import type { PropRules } from './propRules';
import { safetyNet } from './ruleLevels';

/** How an account has done since its start or its last payout. */
export type CycleFigures = { tradingDays: number; profit: number; bestPnl: number };

// Dividing money leaves noise in the last digits: a share this close to the limit has reached it.
const SHARE_NOISE = 1e-9;

/** The best day's largest share of the profit in percent; null when the firm has no such rule. */
export function consistencyRule({ consistencyPct }: PropRules): number | null {
  return consistencyPct !== null && consistencyPct > 0 ? consistencyPct : null;
}

/** The best day's part of the profit; null without a profit. */
export function bestDayShare({ profit, bestPnl }: CycleFigures): number | null {
  return profit > 0 ? bestPnl / profit : null;
}

export function isConsistent(rules: PropRules, cycle: CycleFigures): boolean {
  const limit = consistencyRule(rules);
  if (limit === null) return true;
  const share = bestDayShare(cycle);
  return share !== null && share * 100 < limit - SHARE_NOISE;
}

export function hasEnoughDays({ minTradingDays }: PropRules, { tradingDays }: CycleFigures): boolean {
  return minTradingDays === null || tradingDays >= minTradingDays;
}

/** Whether the smallest payout leaves the balance at the safety net or above. */
export function keepsSafetyNet(rules: PropRules, balance: number): boolean {
  const net = safetyNet(rules);
  return net === null || rules.minPayout === null || roundCents(balance - rules.minPayout) >= net;
}

/** Whether an evaluation is passed at the close of a day; without a target it never is. */
export function passesEvaluation(rules: PropRules, cycle: CycleFigures): boolean {
  const { phase, profitTarget } = rules;
  return (
    phase === 'evaluation' &&
    profitTarget !== null &&
    cycle.profit >= profitTarget &&
    hasEnoughDays(rules, cycle) &&
    isConsistent(rules, cycle)
  );
}
