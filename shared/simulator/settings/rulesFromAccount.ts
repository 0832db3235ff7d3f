import type { Account } from '../../accounts/accounts';
import { fundedRulesFor } from '../../prop/fundedRulesFor';
import { presetRulesFrom } from '../../prop/presetRules';
import type { PresetRules, PropPreset } from '../../prop/propPresets';

type Choice = Pick<Account, 'name' | 'prop'>;

/** A firm's whole programme, as an account and the one linked to it tell it; null for an account of the trader's own. */
export function rulesFromAccount(
  { name, prop }: Choice,
  accounts: readonly Choice[],
  presets: readonly PropPreset[],
): PresetRules | null {
  if (!prop) return null;
  if (prop.phase === 'funded') {
    const before = accounts.find(
      (account) => account.prop?.phase === 'evaluation' && account.prop.fundedAccount === name,
    );
    return presetRulesFrom(before?.prop, prop);
  }
  const after = accounts.find((account) => account.name === prop.fundedAccount);
  return presetRulesFrom(prop, after?.prop ?? fundedRulesFor(prop, presets));
}
