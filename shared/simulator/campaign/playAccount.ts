import { contractLimit } from '../../prop/contractLimit';
import {
  type CycleFigures,
  hasEnoughDays,
  isConsistent,
  keepsSafetyNet,
  passesEvaluation,
} from '../../prop/cycleRules';
import { payoutAt } from '../../prop/payouts';
import type { PropRules } from '../../prop/propRules';
import {
  closeDay,
  closeTrade,
  openDay,
  payOut,
  type RunningAccount,
  reach,
  startAccount,
} from '../../prop/runningAccount';
import { roundCents } from '../../values/money';
import { placesOfDay } from '../days/simDays';
import { type AccountDays, atLimit, stopsForDay } from './accountDays';
import { countDay, type LosingStreak, newStreak } from './losingStreak';

/** What was taken out of the account on a day counted from 1, and what of it reached the trader. */
export type SimPayout = { day: number; gross: number; received: number };

export type AccountPlay = {
  outcome: 'passed' | 'breached' | 'paidOut' | 'unfinished';
  /** Days played. */
  days: number;
  balance: number;
  payouts: SimPayout[];
};

type PlayOptions = {
  maxDays: number;
  /** The account is left after so many payouts; null follows it to its end. */
  maxPayouts?: number | null;
  /** Goes on from one account to the next. */
  streak?: LosingStreak;
};

/** Plays an account day by day; `nextDay` answers the place of the next day in the pool. */
export function playAccount(days: AccountDays, nextDay: () => number, options: PlayOptions): AccountPlay {
  const { maxDays, maxPayouts = null, streak = newStreak() } = options;
  const { rules } = days;
  const account = startAccount(rules);
  const payouts: SimPayout[] = [];
  const cycle = { start: account.balance, tradingDays: 0, profit: 0, bestPnl: 0 };
  const end = (outcome: AccountPlay['outcome'], day: number) => ({
    outcome,
    days: day,
    balance: account.balance,
    payouts,
  });

  for (let day = 1; day <= maxDays; day += 1) {
    openDay(account);
    const survived = playDay(account, days, nextDay());
    const result = roundCents(account.balance - account.open);
    countDay(streak, result < 0);
    if (!survived) return end('breached', day);
    closeDay(account, rules);

    cycle.tradingDays += 1;
    cycle.profit = roundCents(account.balance - cycle.start);
    cycle.bestPnl = Math.max(cycle.bestPnl, result);
    if (passesEvaluation(rules, cycle)) return end('passed', day);
    if (!isPayoutDue(rules, cycle, account.balance)) continue;
    const { amount, received } = payoutAt(rules, payouts.length + 1, account.balance, cycle.profit);
    if (amount <= 0) continue;
    payouts.push({ day, gross: amount, received });
    payOut(account, amount);
    Object.assign(cycle, { start: account.balance, tradingDays: 0, profit: 0, bestPnl: 0 });
    if (payouts.length === maxPayouts) return end('paidOut', day);
  }
  return end('unfinished', maxDays);
}

/** Answers false when the account fails; its balance is then what it had come down to. */
function playDay(account: RunningAccount, days: AccountDays, day: number): boolean {
  const { rules } = days;
  if (isHarmless(account, days, day)) {
    closeTrade(account, rules, days.net[day] ?? 0, days.high[day] ?? 0);
    return true;
  }
  const { from, to } = placesOfDay(days.days, day);
  for (let place = from; place < to && !stopsForDay(rules, account.open - account.balance); place += 1) {
    const { net, mfe, mae } = atLimit(days.days, place, contractLimit(rules, account.balance));
    const lowest = roundCents(account.balance + mae);
    if (reach(account, rules, lowest)) {
      account.balance = lowest;
      return false;
    }
    closeTrade(account, rules, net, mfe);
    if (reach(account, rules, account.balance)) return false;
  }
  return true;
}

/** Whether no trade of the day can fail the account. With an intraday drawdown the threshold rises during the day. */
function isHarmless({ balance, threshold }: RunningAccount, { rules, low, fall }: AccountDays, day: number): boolean {
  return (
    roundCents(balance + (low[day] ?? 0) - threshold) >= 0 &&
    (rules.drawdownMode !== 'intraday' || (fall[day] ?? 0) <= rules.drawdown)
  );
}

function isPayoutDue(rules: PropRules, cycle: CycleFigures, balance: number): boolean {
  return (
    rules.phase === 'funded' &&
    cycle.profit > 0 &&
    cycle.profit >= (rules.minPayout ?? 0) &&
    hasEnoughDays(rules, cycle) &&
    keepsSafetyNet(rules, balance) &&
    isConsistent(rules, cycle)
  );
}
