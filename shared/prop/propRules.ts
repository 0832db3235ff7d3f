import { isDayText } from '../time/days';
import { isFiniteNumber, isListOf, isOneOf, isRecord, isText } from '../values/checks';

const PROP_PHASES = ['evaluation', 'funded'] as const;
export type PropPhase = (typeof PROP_PHASES)[number];

/**
 * How the drawdown threshold follows the balance: after each day's close, with the peak of every trade (open profit
 * included), or never.
 */
const DRAWDOWN_MODES = ['eod', 'intraday', 'static'] as const;
export type DrawdownMode = (typeof DRAWDOWN_MODES)[number];

/** The contract limit once the profit is reached. */
export type ScalingStep = { profit: number; contracts: number };

export type PropPayout = { date: string; amount: number };

/** A prop-firm account's rules; null means that the firm has no such rule. */
export type PropRules = {
  /** Empty for rules typed by hand. */
  firm: string;
  phase: PropPhase;
  drawdownMode: DrawdownMode;
  /** Whether reaching the daily loss limit fails the account or only ends the day. */
  dailyLossBreaches: boolean;
  size: number;
  drawdown: number;
  /** Profit above the size at which the threshold stops trailing. */
  lockAt: number | null;
  profitTarget: number | null;
  dailyLossLimit: number | null;
  /** In full-size contracts. */
  maxContracts: number | null;
  /** The contract limit while the balance is below the safety net. */
  reducedContracts: number | null;
  /** The best day's largest share of the profit, in percent. */
  consistencyPct: number | null;
  contractScaling: ScalingStep[];
  profitSplitPct: number | null;
  /** Caps of the first, second, … payout. */
  payoutCaps: number[];
  minTradingDays: number | null;
  minPayout: number | null;
  /** Trades before this trading day don't count. */
  startDate: string | null;
  payouts: PropPayout[];
  evaluationFee: number;
  activationFee: number;
  /** On an evaluation: the funded account that it moved to. */
  fundedAccount: string | null;
};

export const MAX_AMOUNT = 100_000_000;
export const MAX_FIRM_NAME = 80;

export const MAX_SCALING_STEPS = 50;
export const MAX_PAYOUT_CAPS = 50;
const MAX_PAYOUTS = 500;

export function isPropRules(value: unknown): value is PropRules {
  return (
    isRecord(value) &&
    isText(value.firm, MAX_FIRM_NAME) &&
    isOneOf(value.phase, PROP_PHASES) &&
    isDrawdownMode(value.drawdownMode) &&
    typeof value.dailyLossBreaches === 'boolean' &&
    isSignedAmount(value.size) &&
    isSignedAmount(value.drawdown) &&
    isSignedAmountOrNull(value.lockAt) &&
    isSignedAmountOrNull(value.profitTarget) &&
    isSignedAmountOrNull(value.dailyLossLimit) &&
    isSignedAmountOrNull(value.maxContracts) &&
    isSignedAmountOrNull(value.reducedContracts) &&
    isSignedAmountOrNull(value.consistencyPct) &&
    isContractScaling(value.contractScaling) &&
    (value.profitSplitPct === null || (isUnsignedAmount(value.profitSplitPct) && value.profitSplitPct <= 100)) &&
    isListOf(value.payoutCaps, isUnsignedAmount, MAX_PAYOUT_CAPS) &&
    isSignedAmountOrNull(value.minTradingDays) &&
    isSignedAmountOrNull(value.minPayout) &&
    (value.startDate === null || isDayText(value.startDate)) &&
    isListOf(value.payouts, isPayout, MAX_PAYOUTS) &&
    isSignedAmount(value.evaluationFee) &&
    isSignedAmount(value.activationFee) &&
    (value.fundedAccount === null || isText(value.fundedAccount, 200))
  );
}

/** Reads stored rules, bringing older shapes forward; undefined when they can't be read. */
export function readPropRules(value: unknown): PropRules | undefined {
  if (!isRecord(value)) return undefined;
  const { lastPayoutDate, withdrawn, ...stored } = value;
  const rules = { ...ADDED_LATER, ...stored, payouts: stored.payouts ?? olderPayouts(lastPayoutDate, withdrawn) };
  return isPropRules(rules) ? rules : undefined;
}

export function isDrawdownMode(value: unknown): value is DrawdownMode {
  return isOneOf(value, DRAWDOWN_MODES);
}

export function isContractScaling(value: unknown): value is ScalingStep[] {
  return isListOf(value, isScalingStep, MAX_SCALING_STEPS);
}

/** Any money or count that a rule may hold, also below 0. */
export function isSignedAmount(value: unknown): value is number {
  return isFiniteNumber(value) && Math.abs(value) <= MAX_AMOUNT;
}

/** What rules saved before these fields existed mean by their absence. */
const ADDED_LATER = {
  evaluationFee: 0,
  activationFee: 0,
  fundedAccount: null,
  contractScaling: [],
  profitSplitPct: null,
  payoutCaps: [],
  dailyLossBreaches: false,
};

/** Older rules kept only the last payout's date and the total taken out. */
function olderPayouts(lastPayoutDate: unknown, withdrawn: unknown): unknown[] {
  if (typeof lastPayoutDate !== 'string' || typeof withdrawn !== 'number' || !(withdrawn > 0)) return [];
  return [{ date: lastPayoutDate, amount: withdrawn }];
}

function isSignedAmountOrNull(value: unknown): value is number | null {
  return value === null || isSignedAmount(value);
}

function isUnsignedAmount(value: unknown): value is number {
  return isSignedAmount(value) && value >= 0;
}

function isScalingStep(value: unknown): value is ScalingStep {
  return isRecord(value) && isUnsignedAmount(value.profit) && isUnsignedAmount(value.contracts);
}

function isPayout(value: unknown): value is PropPayout {
  return isRecord(value) && isDayText(value.date) && isUnsignedAmount(value.amount);
}
