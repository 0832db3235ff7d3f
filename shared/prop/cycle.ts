import { roundCents } from '../values/money';
import { bestDayShare, type CycleFigures } from './cycleRules';
import { lastPayoutDate } from './payouts';
import type { PropRules } from './propRules';
import type { PropDay } from './replayAccount';

/** The days traded since the last payout. */
export type PropCycle = CycleFigures & {
  /** The day of the best result; null when no day won. */
  bestDay: string | null;
  /** The best day's part of the profit; null without a profit. */
  consistency: number | null;
};

export function cycleOf(rules: PropRules, days: readonly PropDay[]): PropCycle {
  const lastPayout = lastPayoutDate(rules);
  let tradingDays = 0;
  let sum = 0;
  let bestPnl = 0;
  let bestDay: string | null = null;
  for (const { day, pnl } of days) {
    if (lastPayout !== null && day <= lastPayout) continue;
    tradingDays += 1;
    sum += pnl;
    if (pnl > bestPnl) {
      bestPnl = pnl;
      bestDay = day;
    }
  }
  const figures = { tradingDays, profit: roundCents(sum), bestPnl };
  return { ...figures, bestDay, consistency: bestDayShare(figures) };
}
