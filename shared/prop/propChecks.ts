/*
 * Turns an account's rules and its current standing into the list of checks shown to the trader,
 * each with a verdict and the figures behind it. propChecks asks one function per rule; a function
 * answers null, or an empty list, when the account has no such rule, and those gaps are filtered
 * out. The standing arrives fully worked out, so no trades are replayed here. Verdicts go by exact
 * values or by the shared cycle rules, while the texts show rounded dollars.
 */
import { formatCurrencyWhole, tradeCount } from '../values/format';
import { roundCents } from '../values/money';
import { contractLimit, hasContractLimit } from './contractLimit';
import type { PropCycle } from './cycle';
import { consistencyRule, hasEnoughDays, isConsistent, keepsSafetyNet } from './cycleRules';
import type { PropRules } from './propRules';
import { safetyNet } from './ruleLevels';

/** One rule of the firm: whether it is met, and the figures behind it. */
export type PropCheck = { label: string; ok: boolean; detail: string };

type Standing = {
  balance: number;
  profit: number;
  /**
   * How far the balance is above the drawdown threshold.
   */
  room: number;
  /** The profit that payouts go by: all of it in a static account, else what came since the last payout. */
  earned: number;
  /** What of it may leave the account. */
  withdrawable: number;
  /**
   * The days, best day and contract breaches that the last three checks go by.
   */
  cycle: PropCycle;
  /**
   * The day on which the account fell below the threshold, null if it did not.
   */
  drawdownBreach: string | null;
  dailyBreach: string | null;
};

/** Whole dollars; the sign is the exact value's. */
function money(value: number): string {
  // Rounds the size and not the signed value, so that -2.5 becomes -3 like its positive twin;
  // Math.round(-2.5) would give -2. A loss of 0.40 still shows its minus before the zero.
  return `${value < 0 ? '-' : ''}${formatCurrencyWhole(Math.round(Math.abs(value)))}`;
}

/** The rules that the account has, in the order in which they are shown. */
export function propChecks(rules: PropRules, standing: Standing, showDay: (day: string) => string): PropCheck[] {
  return [
    drawdownCheck(standing, showDay),
    dailyLossCheck(rules, standing, showDay),
    targetCheck(rules, standing),
    ...payoutChecks(rules, standing),
    daysCheck(rules, standing),
    consistencyCheck(rules, standing, showDay),
    contractCheck(rules, standing),
  ].filter((check) => check !== null);
}

function drawdownCheck({ room, drawdownBreach }: Standing, showDay: (day: string) => string): PropCheck {
  return {
    label: 'Above the drawdown threshold',
    ok: drawdownBreach === null,
    detail: drawdownBreach === null ? `${money(room)} of room` : `Went below on ${showDay(drawdownBreach)}`,
  };
}

function dailyLossCheck(
  { dailyLossBreaches, dailyLossLimit }: PropRules,
  { dailyBreach }: Standing,
  showDay: (day: string) => string,
): PropCheck | null {
  // A daily limit that does not fail the account gets no check, even if one is set.
  if (!dailyLossBreaches || dailyLossLimit === null) return null;
  const limit = money(dailyLossLimit);
  return {
    label: 'Within the daily loss limit',
    ok: dailyBreach === null,
    detail: dailyBreach === null ? `Never lost ${limit} in a day` : `Lost ${limit} or more on ${showDay(dailyBreach)}`,
  };
}

function targetCheck({ phase, profitTarget }: PropRules, { profit }: Standing): PropCheck | null {
  // Only an evaluation has a target to reach. Meeting it exactly is enough: 3,000 of 3,000 passes.
  if (phase !== 'evaluation' || profitTarget === null) return null;
  return {
    label: 'Profit target reached',
    ok: profit >= profitTarget,
    detail: `${money(profit)} of ${money(profitTarget)}`,
  };
}

function payoutChecks(rules: PropRules, { balance, earned, withdrawable }: Standing): PropCheck[] {
  const { phase, minPayout, drawdownMode } = rules;
  // Without a smallest payout the safety net is not shown either, since both checks belong to the
  // payout.
  if (phase !== 'funded' || minPayout === null) return [];
  // Names whichever figure holds the payout back. With 800 earned, 300 withdrawable and 500
  // needed, the check fails and tells of 300 of room; with all 800 withdrawable it passes and
  // tells of the profit.
  const found =
    withdrawable < earned
      ? `${money(withdrawable)} of room above the threshold`
      : `${money(earned)} ${drawdownMode === 'static' ? 'profit in the account' : 'since the last payout'}`;
  const enough: PropCheck = {
    label: 'Enough profit to withdraw',
    ok: withdrawable >= minPayout,
    detail: `${found}; ${money(minPayout)} needed`,
  };
  const net = safetyNet(rules);
  if (net === null) return [enough];
  return [
    enough,
    {
      label: 'Balance stays above the safety net',
      ok: keepsSafetyNet(rules, balance),
      detail: `Safety net ${money(net)}`,
    },
  ];
}

function daysCheck(rules: PropRules, { cycle }: Standing): PropCheck | null {
  // Null means no rule.
  if (rules.minTradingDays === null) return null;
  return {
    label: rules.phase === 'evaluation' ? 'Trading days' : 'Trading days since the last payout',
    ok: hasEnoughDays(rules, cycle),
    detail: `${cycle.tradingDays} of ${rules.minTradingDays}`,
  };
}

function consistencyCheck(rules: PropRules, { cycle }: Standing, showDay: (day: string) => string): PropCheck | null {
  const limit = consistencyRule(rules);
  if (limit === null) return null;
  const { consistency, bestPnl, bestDay } = cycle;
  const none = rules.phase === 'evaluation' ? 'No profit yet' : 'No profit since the last payout';
  // The verdict comes from isConsistent and not from the rounded percentage in the text. The
  // consistency is a fraction, so 0.4 shows as 40%; it is null when there is no profit to measure
  // the best day against, and the text then says so.
  return {
    label: `Best day under ${limit}% of the profit`,
    ok: isConsistent(rules, cycle),
    detail:
      consistency === null || bestDay === null
        ? none
        : `${Math.round(consistency * 100)}% (${money(bestPnl)} on ${showDay(bestDay)})`,
  };
}

function contractCheck(rules: PropRules, { balance, cycle }: Standing): PropCheck | null {
  if (!hasContractLimit(rules)) return null;
  const { contractBreaches } = cycle;
  // One breach in the cycle is enough to fail. Only without any does the text tell what may be
  // traded now.
  return {
    label: 'Within the contract limit',
    ok: contractBreaches === 0,
    detail: contractBreaches > 0 ? `${tradeCount(contractBreaches)} over` : contractsNow(rules, balance),
  };
}

function contractsNow(rules: PropRules, balance: number): string {
  const limit = contractLimit(rules, balance);
  // The rules do limit contracts, or contractCheck would have stopped, but not at this balance.
  if (limit === null) return 'No limit at this profit';
  // Ten micros count as one full-size contract, so a limit of 2 reads as 20 micros. Rounding
  // removes what binary fractions leave behind.
  const now = `Up to ${limit} full size (${roundCents(limit * 10)} micros) per trade now`;
  if (rules.contractScaling.length > 0) return `${now}, with contract scaling`;
  // The lower number is mentioned only when a safety net exists for it to refer to; contract
  // scaling, handled above, takes precedence over it.
  return rules.reducedContracts === null || safetyNet(rules) === null
    ? now
    : `${now}; ${rules.reducedContracts} below the safety net`;
}
