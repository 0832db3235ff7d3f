import { PROP_PRESETS } from './firmPresets';
import { fillFromPreset } from './presetRules';
import type { PropPreset } from './propPresets';
import type { PropPhase, PropRules } from './propRules';

/** The limits that mean the same in an evaluation and in the funded account after it, each with what goes with it. */
export const LASTING_LIMITS = [['drawdown'], ['dailyLossLimit', 'dailyLossBreaches'], ['maxContracts']] as const;

/** The rules of the funded account that a passed evaluation became. The limits that the trader typed go along. */
export function fundedRulesFor(evaluation: PropRules, presets: readonly PropPreset[]): PropRules {
  const firmsOwn = programmeOf(evaluation, presets);
  if (!firmsOwn) {
    return {
      ...evaluation,
      phase: 'funded',
      profitTarget: null,
      startDate: null,
      payouts: [],
      evaluationFee: 0,
      activationFee: 0,
      fundedAccount: null,
    };
  }
  const own = firmsOwn('evaluation');
  const funded = firmsOwn('funded');
  // Where the trader emptied a limit, the firm's own is the safer guess.
  const typed = LASTING_LIMITS.filter(([limit]) => evaluation[limit])
    .flat()
    .filter((rule) => evaluation[rule] !== own[rule])
    .map((rule) => [rule, evaluation[rule]]);
  return {
    ...funded,
    ...Object.fromEntries(typed),
    // The reports add up the fees of both accounts.
    activationFee: evaluation.activationFee ? 0 : funded.activationFee,
  };
}

/** The firm's own rules for each phase of such an account, where they are known. */
function programmeOf({ firm, size, drawdownMode }: PropRules, presets: readonly PropPreset[]) {
  const preset = PROP_PRESETS.find((known) => known.firm === firm);
  const row = preset?.sizes.find((known) => known.size === size);
  if (preset && row) return (phase: PropPhase) => preset.rules(row, phase, drawdownMode);

  const own = presets.find(({ name, rules }) => name !== '' && name === firm && rules.size === size);
  return own && ((phase: PropPhase) => fillFromPreset(own, phase, drawdownMode));
}
