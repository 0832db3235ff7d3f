/*
 * Draws one commission preset as a folded line: its name, a menu of the accounts that use it, a
 * button to delete it, and its rates to unfold. It keeps no state of its own; the parent even
 * holds whether deletion is being asked about. Edits go to onChange as functions from the current
 * settings to new ones and find the preset by its id, so a rename doesn't break the link.
 */
import { Trash2 } from 'lucide-react';
import type { Account } from '../../../shared/accounts/accounts';
import { addSymbol, removePreset, setPresetAccount, setPresetRate } from '../../../shared/accounts/commissionRates';
import { type CommissionPreset, rateOfOtherMonth } from '../../../shared/accounts/commissions';
import { plural } from '../../../shared/values/format';
import { IconButton } from '../../kit/buttons/IconButton';
import { Question } from '../../kit/dialogs/Question';
import { SavedField } from '../../kit/fields/SavedField';
import { Dropdown } from '../../kit/menus/Dropdown';
import { DropdownOption } from '../../kit/menus/DropdownOption';
import styles from './AccountLine.module.css';
import type { RatesProps } from './cardProps';
import { FoldedLine } from './FoldedLine';
import { RateTable } from './RateTable';
import { rateCount } from './texts';

export const MAX_PRESET_NAME = 80;

/**
 * The settings are left out because each edit is handed the current ones; for display the line
 * needs only its own preset.
 */
type PresetLineProps = Omit<RatesProps, 'settings'> & {
  preset: CommissionPreset;
  /**
   * Counts only when the line first appears, since FoldedLine takes it as its initial state.
   * Changing it later neither opens nor folds the rates.
   */
  startsOpen: boolean;
  isDeleting: boolean;
  onDeleting: (isDeleting: boolean) => void;
};

export function PresetLine(props: PresetLineProps) {
  const { preset, accounts, products, onChange, startsOpen, isDeleting, onDeleting } = props;
  const { id, name } = preset;
  // The preset may still name accounts that were deleted since.
  const ticked = accounts.filter((account) => preset.accounts.includes(account.name));

  // The menu label and the question count the accounts that still exist: a preset naming three,
  // one of them deleted, speaks of 2 accounts.
  return (
    <FoldedLine
      name={name}
      facts={rateCount(preset.rates)}
      startsWith={startsOpen ? 'rates' : undefined}
      parts={[
        {
          id: 'rates',
          label: '$ Rates',
          // An empty rate shows what rateOfOtherMonth finds, with two decimals, so 1.5 reads 1.50,
          // or "no rate" if it finds nothing. A rate is set on this preset by its id, whereas a
          // new symbol is added to the settings without naming a preset.
          content: () => (
            <RateTable
              products={products}
              rates={preset.rates}
              placeholder={(symbol) => rateOfOtherMonth(preset.rates, symbol)?.toFixed(2) ?? 'no rate'}
              onCommit={(symbol, rate) => onChange((now) => setPresetRate(now, id, symbol, rate))}
              onAdd={(symbol) => onChange((now) => addSymbol(now, symbol))}
            />
          ),
        },
      ]}
      below={
        isDeleting && (
          <Question
            answer="Delete"
            onAnswer={() => {
              // The parent holds this flag and outlives the line, so it is cleared along with the
              // removal and does not stay set for a preset that is gone.
              onDeleting(false);
              onChange((now) => removePreset(now, id));
            }}
            onCancel={() => onDeleting(false)}
          >
            Delete {name || 'this preset'}?
            {ticked.length > 0 && ` Its rates come off ${plural(ticked.length, 'account')}.`}
          </Question>
        )
      }
    >
      <PresetName
        name={name}
        onRename={(newName) =>
          onChange((now) => ({
            ...now,
            presets: now.presets.map((other) => (other.id === id ? { ...other, name: newName } : other)),
          }))
        }
      />
      <Dropdown
        label={accountsLabel(ticked)}
        active={ticked.length > 0}
        align="end"
        title="Tick the accounts that use this preset"
      >
        {() =>
          accounts.length === 0 ? (
            <p className="muted">No accounts yet.</p>
          ) : (
            accounts.map((account) => {
              // Read from the preset itself; a press sends the opposite, so the same option both
              // adds and removes the account.
              const isTicked = preset.accounts.includes(account.name);
              return (
                <DropdownOption
                  key={account.name}
                  multi
                  selected={isTicked}
                  onSelect={() => onChange((now) => setPresetAccount(now, id, account.name, !isTicked))}
                >
                  {account.displayName}
                </DropdownOption>
              );
            })
          )
        }
      </Dropdown>
      <span className={styles.actions}>
        <IconButton icon={Trash2} title="Delete preset" label={`Delete ${name}`} onClick={() => onDeleting(true)} />
      </span>
    </FoldedLine>
  );
}

/**
 * A name of spaces alone is read as undefined, not as an empty name. Renaming maps over the
 * presets and replaces only the one with this id, so their order stays.
 */
function PresetName({ name, onRename }: { name: string; onRename: (name: string) => void }) {
  return (
    <SavedField
      aria-label="Preset name"
      className={styles.name}
      maxLength={MAX_PRESET_NAME}
      stored={name}
      write={String}
      read={(text) => text.trim() || undefined}
      onSave={onRename}
      whole
    />
  );
}

/**
 * No account gives "Accounts", one gives its display name, and three give "3 accounts": the first
 * plus the two others.
 */
function accountsLabel([first, ...others]: readonly Account[]): string {
  if (!first) return 'Accounts';
  return others.length === 0 ? first.displayName : `${others.length + 1} accounts`;
}
