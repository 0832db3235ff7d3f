import { sumAmounts } from '../../stats/average';
import { roundCents } from '../../values/money';
import type { AccountDays } from './accountDays';
import { charges } from './charges';
import { newStreak } from './losingStreak';
import { type AccountPlay, playAccount, type SimPayout } from './playAccount';

export type CampaignCosts = {
  evaluationFee: number;
  /** The evaluation's fee comes again every month that it lasts. */
  evaluationMonthly: boolean;
  activationFee: number;
  fundedMonthlyFee: number;
};

/** In trading days and in numbers; null for no limit. */
export type CampaignLimits = {
  maxTotalDays: number;
  maxEvaluationDays: number | null;
  maxAttempts: number | null;
  maxPayouts: number | null;
};

export type CampaignRun = {
  /** Evaluations bought. */
  attempts: number;
  /** The day on which one was passed, from 1; null when none was. */
  passDay: number | null;
  /** How the funded account ended; null when there was none. */
  funded: 'breached' | 'paidOut' | 'unfinished' | null;
  payouts: SimPayout[];
  costs: number;
  received: number;
  net: number;
  /** The most money out of pocket at any point. */
  cashAtRisk: number;
  days: number;
  longestLosingStreak: number;
};

type CashFlow = { day: number; amount: number };

/** Buys one evaluation after the other until one passes, and follows the funded account that it becomes. */
export function runCampaign(
  evaluation: AccountDays,
  funded: AccountDays,
  costs: CampaignCosts,
  limits: CampaignLimits,
  nextDay: () => number,
): CampaignRun {
  const total = Math.floor(limits.maxTotalDays);
  const streak = newStreak();
  const fees: CashFlow[] = [];
  const charge = (fee: number, from: number, days: number, monthly: boolean) => {
    for (const { at, fee: amount } of charges(fee, days, monthly)) fees.push({ day: from + at + 1, amount: -amount });
  };

  let day = 0;
  let attempts = 0;
  let passDay: number | null = null;
  while (passDay === null && day < total && attempts < (limits.maxAttempts ?? Number.POSITIVE_INFINITY)) {
    attempts += 1;
    // An evaluation without a day would be bought again for ever.
    const allowed = Math.max(1, Math.floor(limits.maxEvaluationDays ?? total));
    const play = playAccount(evaluation, nextDay, { maxDays: Math.min(total - day, allowed), streak });
    charge(costs.evaluationFee, day, play.days, costs.evaluationMonthly);
    day += play.days;
    if (play.outcome === 'passed') passDay = day;
  }

  const start = day;
  let play: AccountPlay | null = null;
  if (passDay !== null && start < total) {
    play = playAccount(funded, nextDay, { maxDays: total - start, maxPayouts: limits.maxPayouts, streak });
    charge(costs.activationFee, start, play.days, false);
    charge(costs.fundedMonthlyFee, start, play.days, true);
    day += play.days;
  }
  const payouts = (play?.payouts ?? []).map((payout) => ({ ...payout, day: start + payout.day }));
  const paid = -sumAmounts(fees.map(({ amount }) => amount));
  const received = sumAmounts(payouts.map((payout) => payout.received));
  return {
    attempts,
    passDay,
    funded: passDay === null ? null : fundedOutcome(play),
    payouts,
    costs: roundCents(paid),
    received,
    net: roundCents(received - paid),
    cashAtRisk: cashAtRisk([...fees, ...payouts.map((payout) => ({ day: payout.day, amount: payout.received }))]),
    days: day,
    longestLosingStreak: streak.longest,
  };
}

/** An evaluation passed on the last day leaves its funded account no day. */
function fundedOutcome(play: AccountPlay | null): CampaignRun['funded'] {
  return play === null || play.outcome === 'passed' ? 'unfinished' : play.outcome;
}

/** A day's fees are paid before its payout arrives. */
function cashAtRisk(flows: readonly CashFlow[]): number {
  let cash = 0;
  let lowest = 0;
  for (const { amount } of flows.toSorted((a, b) => a.day - b.day || a.amount - b.amount)) {
    cash = roundCents(cash + amount);
    lowest = Math.min(lowest, cash);
  }
  return roundCents(-lowest);
}
