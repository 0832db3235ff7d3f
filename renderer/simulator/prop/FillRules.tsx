/*
 * Offers a select of the trader's presets and prop accounts and hands the rules of the one picked
 * to onFill. The select's value is held empty, so it acts as a menu and not as a setting: it
 * remembers no choice, and the same entry can be picked again.
 */
import type { PresetRules } from '../../../shared/prop/propPresets';
import { rulesFromAccount } from '../../../shared/simulator/settings/rulesFromAccount';
import { useAccounts } from '../../journal/useAccounts';
import { usePropPresets } from '../../prop/settings/usePropPresets';
import styles from './FillRules.module.css';

/** Copies a programme that the trader has already described: each pick fills the rules once. */
export function FillRules({ onFill }: { onFill: (rules: PresetRules) => void }) {
  // While there are no accounts to read, the list counts as empty, so presets can be offered
  // without them.
  const accounts = useAccounts() ?? [];
  const presets = usePropPresets();
  const propAccounts = accounts.filter(({ prop }) => prop !== null);
  if (presets.length + propAccounts.length === 0) return null;

  const fill = (choice: string) => {
    // The prefixes keep the two sources apart: a preset with the id 7 is "preset:7", an account
    // named 7 is "account:7".
    const preset = presets.find(({ id }) => choice === `preset:${id}`);
    const account = propAccounts.find(({ name }) => choice === `account:${name}`);
    // An account's rules are derived with the help of all accounts, not just the prop ones, and
    // the presets. If nothing comes of it, onFill isn't called and the current rules stay.
    const rules = preset?.rules ?? (account && rulesFromAccount(account, accounts, presets));
    if (rules) onFill(rules);
  };
  return (
    <select
      aria-label="Fill the rules from a preset or a prop account"
      className={styles.fill}
      value=""
      onChange={({ target }) => fill(target.value)}
    >
      <option value="" disabled>
        Fill from a preset or account…
      </option>
      {presets.length > 0 && (
        <optgroup label="Your presets">
          {presets.map(({ id, name }) => (
            <option key={id} value={`preset:${id}`}>
              {name || 'Unnamed preset'}
            </option>
          ))}
        </optgroup>
      )}
      {propAccounts.length > 0 && (
        <optgroup label="Your prop accounts">
          {propAccounts.map(({ name, displayName, prop }) => (
            <option key={name} value={`account:${name}`}>
              {displayName} ({prop?.phase})
            </option>
          ))}
        </optgroup>
      )}
    </select>
  );
}
