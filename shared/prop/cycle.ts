import { entryDay } from '../time/tradingDay';
import { roundCents } from '../values/money';
import { bestDayShare, type CycleFigures } from './cycleRules';
import { lastPayoutDate } from './payouts';
import type { PropRules } from './propRules';
import type { ContractBreach, PropDay } from './replayAccount';

/** What the account did since the last payout. */
export type PropCycle = CycleFigures & {
  /** The day of the best result; null when no day won. */
  bestDay: string | null;
  /** The best day's part of the profit; null without a profit. */
  consistency: number | null;
  /** Trades over the contract limit. */
  contractBreaches: number;
};

export function cycleOf(
  rules: PropRules,
  days: readonly PropDay[],
  contractBreaches: readonly ContractBreach[],
): PropCycle {
  const lastPayout = lastPayoutDate(rules);
  const isCounted = (day: string) => lastPayout === null || day > lastPayout;
  let tradingDays = 0;
  let sum = 0;
  let bestPnl = 0;
  let bestDay: string | null = null;
  for (const { day, pnl } of days) {
    if (!isCounted(day)) continue;
    tradingDays += 1;
    sum += pnl;
    if (pnl > bestPnl) {
      bestPnl = pnl;
      bestDay = day;
    }
  }
  const figures = { tradingDays, profit: roundCents(sum), bestPnl };
  return {
    ...figures,
    bestDay,
    consistency: bestDayShare(figures),
    contractBreaches: contractBreaches.filter((trade) => isCounted(entryDay(trade))).length,
  };
}
