import { PROP_PRESETS } from './firmPresets';
import { fillFromPreset } from './presetRules';
import type { PropPreset } from './propPresets';
import type { PropRules } from './propRules';

/** The rules of the funded account that a passed evaluation became. */
export function fundedRulesFor(evaluation: PropRules, presets: readonly PropPreset[]): PropRules {
  const { firm, size, drawdownMode } = evaluation;
  const preset = PROP_PRESETS.find((known) => known.firm === firm);
  const row = preset?.sizes.find((known) => known.size === size);
  if (preset && row) return preset.rules(row, 'funded', drawdownMode);

  const own = presets.find(({ name, rules }) => name !== '' && name === firm && rules.size === size);
  if (own) return fillFromPreset(own, 'funded', drawdownMode);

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
