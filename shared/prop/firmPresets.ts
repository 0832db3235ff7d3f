/*
 * Holds the rule sets of known firms and the empty rules that every account can start from. A
 * preset pairs a table of account sizes with a function that turns one row, a phase and a drawdown
 * mode into complete rules. That function lays the firm's figures over customRules, so whatever it
 * doesn't set stays without a limit.
 */
import type { DrawdownMode, PropPhase, PropRules } from './propRules';

export type FirmSize = {
  size: number;
  drawdown: number;
  profitTarget: number;
  dailyLossLimit: number;
  maxContracts: number;
};

/** A firm's published rules. */
export type FirmPreset = {
  /**
   * Matched exactly against the firm stored in an account's rules, so renaming it would cut
   * existing accounts off from their preset.
   */
  firm: string;
  /** Where the firm publishes its rules, for the trader to check them. */
  checkAt: string;
  /**
   * The tuple type demands at least one size.
   */
  sizes: readonly [FirmSize, ...FirmSize[]];
  rules: (size: FirmSize, phase: PropPhase, mode: DrawdownMode) => PropRules;
};

const FIRM = 'Apex Trader Funding';

export const APEX: FirmPreset = {
  firm: FIRM,
  checkAt: "the firm's web site (its help pages on account rules)",
  sizes: [
    { size: 25_000, drawdown: 1000, profitTarget: 1500, dailyLossLimit: 500, maxContracts: 4 },
    { size: 50_000, drawdown: 2000, profitTarget: 3000, dailyLossLimit: 1000, maxContracts: 6 },
    { size: 100_000, drawdown: 3000, profitTarget: 6000, dailyLossLimit: 1500, maxContracts: 8 },
    { size: 150_000, drawdown: 4000, profitTarget: 9000, dailyLossLimit: 2000, maxContracts: 12 },
  ],
  rules: ({ size, drawdown, profitTarget, dailyLossLimit, maxContracts }, phase, mode) => {
    // The order matters: the empty rules come first so that the firm's figures replace them.
    const shared = { ...customRules(size), firm: FIRM, phase, drawdownMode: mode, drawdown, maxContracts };
    // A funded account has no profit target and keeps its daily loss limit in both drawdown modes.
    // An evaluation has that limit only in "eod" mode.
    return phase === 'funded'
      ? { ...shared, lockAt: 100, dailyLossLimit, consistencyPct: 50, minTradingDays: 5, minPayout: 500 }
      : { ...shared, profitTarget, dailyLossLimit: mode === 'eod' ? dailyLossLimit : null };
  },
};

export const PROP_PRESETS: readonly FirmPreset[] = [APEX];

/** Rules for a firm of the trader's own: an evaluation without any limit yet. */
export function customRules(size: number): PropRules {
  // Built anew on each call, so accounts don't share the arrays for scaling, caps and payouts.
  return {
    firm: '',
    phase: 'evaluation',
    drawdownMode: 'eod',
    dailyLossBreaches: false,
    size,
    drawdown: 0,
    lockAt: null,
    profitTarget: null,
    dailyLossLimit: null,
    maxContracts: null,
    reducedContracts: null,
    consistencyPct: null,
    contractScaling: [],
    profitSplitPct: null,
    payoutCaps: [],
    minTradingDays: null,
    minPayout: null,
    startDate: null,
    payouts: [],
    evaluationFee: 0,
    activationFee: 0,
    fundedAccount: null,
  };
}
