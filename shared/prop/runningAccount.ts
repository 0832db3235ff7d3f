import { roundCents } from '../values/money';
import type { PropRules } from './propRules';
import { lockLevel } from './ruleLevels';

/**
 * An account on its way through its trades. The record of real accounts and the simulators take the same steps: each
 * day `openDay`; for each trade `reach` its worst point, `closeTrade`, `reach` the new balance; then `closeDay`.
 */
export type RunningAccount = {
  balance: number;
  /** The highest balance that the threshold has followed. */
  peak: number;
  threshold: number;
  /** Where the threshold stops rising. */
  lock: number;
  /** The balance at the start of the day. */
  open: number;
  /** The lowest point of the day, open losses included. */
  low: number;
  /** The least room above the threshold during the day; below 0 the account has failed. */
  room: number;
};

export function startAccount(rules: PropRules): RunningAccount {
  const { size, drawdown } = rules;
  return {
    balance: size,
    peak: size,
    threshold: size - drawdown,
    lock: lockLevel(rules) ?? Number.POSITIVE_INFINITY,
    open: size,
    low: size,
    room: Number.POSITIVE_INFINITY,
  };
}

export function openDay(account: RunningAccount): void {
  account.open = account.balance;
  account.low = account.balance;
  account.room = Number.POSITIVE_INFINITY;
}

/** Notes a point that the account's worth came to; answers whether the account fails there. */
export function reach(account: RunningAccount, rules: PropRules, worth: number): boolean {
  // In cents: floating-point noise would read touching the threshold as going below it.
  const room = roundCents(worth - account.threshold);
  if (room < account.room) account.room = room;
  if (worth < account.low) account.low = worth;
  return room < 0 || (rules.dailyLossBreaches && reachesDailyLimit(rules, account.open - worth));
}

/** Books a trade; with an intraday drawdown the threshold follows its open profit too. */
export function closeTrade(account: RunningAccount, rules: PropRules, net: number, openProfit: number): void {
  const highest = account.balance + Math.max(0, openProfit);
  account.balance = roundCents(account.balance + net);
  if (rules.drawdownMode === 'intraday') trail(account, rules, Math.max(highest, account.balance));
}

export function closeDay(account: RunningAccount, rules: PropRules): void {
  if (rules.drawdownMode === 'eod') trail(account, rules, account.balance);
}

/** Peak and threshold stay where they are, so a payout takes from the room. */
export function payOut(account: RunningAccount, amount: number): void {
  account.balance = roundCents(account.balance - amount);
}

/** A day that lost nothing never reaches the limit, not even a limit of 0. */
export function reachesDailyLimit({ dailyLossLimit }: PropRules, loss: number): boolean {
  const lost = roundCents(loss);
  return dailyLossLimit !== null && lost > 0 && lost >= dailyLossLimit;
}

function trail(account: RunningAccount, rules: PropRules, worth: number): void {
  if (worth <= account.peak) return;
  account.peak = worth;
  account.threshold = Math.max(account.threshold, Math.min(worth - rules.drawdown, account.lock));
}
