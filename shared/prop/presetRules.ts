/*
 * Converts between a firm's programme, which describes evaluation and funded phase together, and
 * the rules of single accounts, which know one phase. One direction goes through rulesOfPreset,
 * which lays the fields of the asked phase over the custom rules for the size. The other,
 * presetRulesFrom, merges up to two accounts back into a programme and fills gaps from the
 * defaults. A field added to the programme has to be handled in both directions, or it is lost on
 * the way.
 */
import { customRules } from './firmPresets';
import type { PresetRules, PropPreset } from './propPresets';
import type { DrawdownMode, PropPhase, PropRules } from './propRules';

export const DEFAULT_PRESET_RULES: PresetRules = {
  size: 50_000,
  drawdown: 2000,
  drawdownMode: 'eod',
  profitTarget: 3000,
  dailyLossLimit: 1000,
  dailyLossBreaches: false,
  maxContracts: 6,
  evaluationMinDays: null,
  evaluationDaysLimit: null,
  evaluationFee: 0,
  evaluationConsistencyPct: null,
  evaluationScaling: [],
  lockAt: 100,
  fundedDailyLossLimit: 1000,
  fundedMinDays: 5,
  minPayout: 500,
  consistencyPct: 50,
  activationFee: 0,
  profitSplitPct: null,
  payoutCaps: [],
  fundedScaling: [],
};

/** An account's rules in one phase of a firm's programme. */
function rulesOfPreset(firm: string, preset: PresetRules, phase: PropPhase): PropRules {
  const { size, drawdown, drawdownMode, dailyLossBreaches, maxContracts } = preset;
  // Order matters: the custom rules come first so that the preset's values win. What neither this
  // line nor the phase below sets, such as the profit target of a funded account, stays as
  // customRules gives it.
  const shared = { ...customRules(size), firm, phase, drawdown, drawdownMode, dailyLossBreaches, maxContracts };
  if (phase === 'evaluation') {
    return {
      ...shared,
      profitTarget: preset.profitTarget,
      dailyLossLimit: preset.dailyLossLimit,
      consistencyPct: preset.evaluationConsistencyPct,
      contractScaling: preset.evaluationScaling,
      minTradingDays: preset.evaluationMinDays,
      evaluationFee: preset.evaluationFee,
    };
  }
  // The lists for scaling and payout caps are passed on by reference, so changing them in place
  // would change the preset as well.
  return {
    ...shared,
    lockAt: preset.lockAt,
    dailyLossLimit: preset.fundedDailyLossLimit,
    consistencyPct: preset.consistencyPct,
    contractScaling: preset.fundedScaling,
    profitSplitPct: preset.profitSplitPct,
    payoutCaps: preset.payoutCaps,
    minTradingDays: preset.fundedMinDays,
    minPayout: preset.minPayout,
    activationFee: preset.activationFee,
  };
}

export type PresetPair = { evaluation: PropRules; funded: PropRules };

export function presetPair(firm: string, preset: PresetRules): PresetPair {
  return {
    evaluation: rulesOfPreset(firm, preset, 'evaluation'),
    funded: rulesOfPreset(firm, preset, 'funded'),
  };
}

/** A preset of the trader's own as an account's rules, under another drawdown mode than its own. */
export function fillFromPreset({ name, rules }: PropPreset, phase: PropPhase, drawdownMode: DrawdownMode): PropRules {
  // The preset's name takes the place of the firm. The mode is set on a copy, after the spread, so
  // that it wins and the stored preset keeps its own.
  return rulesOfPreset(name, { ...rules, drawdownMode }, phase);
}

/** A whole programme from the accounts of its phases; what neither tells takes its default. */
export function presetRulesFrom(evaluation?: PropRules | null, funded?: PropRules | null): PresetRules {
  // With both accounts given, the evaluation decides size, drawdown, mode and contracts.
  const base = evaluation ?? funded;
  // Hands out the shared default object itself, so callers must not change it.
  if (!base) return DEFAULT_PRESET_RULES;
  const { size, drawdown, drawdownMode, maxContracts } = base;
  // What the daily loss limit does is hidden where an account has none.
  const { dailyLossBreaches } = [evaluation, funded].find((rules) => rules?.dailyLossLimit) ?? base;
  const standard = DEFAULT_PRESET_RULES;
  // Null in an account can mean that it has no such rule, hence the conditionals: an evaluation
  // without a daily loss limit keeps null, where ?? would turn it into 1,000. The profit target
  // does use ??, so null there becomes 3,000. Fees use || because 0 should let the other account's
  // fee through: 0 in the evaluation and 150 in the funded account give 150.
  return {
    size,
    drawdown,
    drawdownMode,
    profitTarget: evaluation?.profitTarget ?? standard.profitTarget,
    dailyLossLimit: evaluation ? evaluation.dailyLossLimit : standard.dailyLossLimit,
    dailyLossBreaches,
    maxContracts,
    evaluationMinDays: evaluation?.minTradingDays ?? null,
    evaluationDaysLimit: null,
    // Either account may hold both fees.
    evaluationFee: evaluation?.evaluationFee || funded?.evaluationFee || 0,
    evaluationConsistencyPct: evaluation?.consistencyPct ?? null,
    evaluationScaling: evaluation?.contractScaling ?? [],
    lockAt: funded ? funded.lockAt : standard.lockAt,
    fundedDailyLossLimit: funded ? funded.dailyLossLimit : standard.fundedDailyLossLimit,
    fundedMinDays: funded ? funded.minTradingDays : standard.fundedMinDays,
    minPayout: funded ? funded.minPayout : standard.minPayout,
    consistencyPct: funded ? funded.consistencyPct : standard.consistencyPct,
    activationFee: funded?.activationFee || evaluation?.activationFee || 0,
    profitSplitPct: funded?.profitSplitPct ?? null,
    payoutCaps: funded?.payoutCaps ?? [],
    fundedScaling: funded?.contractScaling ?? [],
  };
}
