import { sumOf } from '../stats/average';
import { compareText } from '../values/compareText';
import { roundCents } from '../values/money';
import type { PropPayout, PropRules } from './propRules';
import { safetyNet } from './ruleLevels';

/** The cap of the first (1), second, … payout; null past the end of the list. */
function payoutCap({ payoutCaps }: PropRules, number: number): number | null {
  return payoutCaps[number - 1] ?? null;
}

/** What reaches the trader of a payout. */
function afterSplit({ profitSplitPct }: PropRules, payout: number): number {
  return roundCents(profitSplitPct === null ? payout : (payout * profitSplitPct) / 100);
}

export function sortedPayouts({ payouts }: PropRules): PropPayout[] {
  return payouts.toSorted((a, b) => compareText(a.date, b.date));
}

export function totalPaidOut({ payouts }: PropRules): number {
  return roundCents(sumOf(payouts.map(({ amount }) => amount)));
}

export function firstPayoutDate(rules: PropRules): string | null {
  return sortedPayouts(rules)[0]?.date ?? null;
}

export function lastPayoutDate(rules: PropRules): string | null {
  return sortedPayouts(rules).at(-1)?.date ?? null;
}

export type NextPayout = {
  /** 1 for the first payout. */
  number: number;
  cap: number | null;
  /** What could be withdrawn now, whatever the firm's smallest payout. */
  available: number;
  /** The available amount within the cap. */
  amount: number;
  /** What reaches the trader of it. */
  received: number;
};

/** What a payout may take of the profit: where no safety net keeps the account open, no more than its room. */
export function withdrawableProfit(rules: PropRules, profit: number, room: number): number {
  return safetyNet(rules) === null ? Math.min(profit, room) : profit;
}

/** Whether an earlier payout ended the claim to the profit that it left in the account. */
export function paysOnlyNewProfit(rules: PropRules): boolean {
  return rules.payouts.length > 0 && rules.drawdownMode !== 'static' && safetyNet(rules) === null;
}

/** The payout of that number at a balance, with the profit that may be taken where no safety net is set. */
export function payoutAt(rules: PropRules, number: number, balance: number, profit: number): NextPayout {
  const net = safetyNet(rules);
  const cap = payoutCap(rules, number);
  const available = roundCents(Math.max(0, net === null ? profit : balance - net));
  const amount = roundCents(cap === null ? available : Math.min(available, cap));
  return { number, cap, available, amount, received: afterSplit(rules, amount) };
}
