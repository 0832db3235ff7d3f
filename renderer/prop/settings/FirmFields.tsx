/*
 * Lets the trader choose whose rules an account follows and of what size. Nothing is stored here:
 * `presetOf` and `ownPresetOf` work out the current choice from `rules`. A listed firm gets a
 * select of its sizes; otherwise there is a free starting balance, with a name box as well if no
 * preset of the trader's matches. A change leaves as a function from the current rules to the new
 * ones, which the parent runs through `onEdit`.
 */
import { type FirmPreset, PROP_PRESETS } from '../../../shared/prop/firmPresets';
import type { PropPreset } from '../../../shared/prop/propPresets';
import { MAX_FIRM_NAME, type PropRules } from '../../../shared/prop/propRules';
import { formatCurrency } from '../../../shared/values/format';
import { FormField } from '../../kit/fields/FormField';
import { SavedField } from '../../kit/fields/SavedField';
import { AmountField } from './AmountField';
import { fromFirm, fromOwnPreset, otherFirm, ownPresetOf, presetOf, refill } from './refill';

/** Takes an edit of the rules; `withSize` makes their size the account's starting balance as well. */
export type EditRules = (edit: (now: PropRules) => PropRules, withSize?: boolean) => void;

type FirmFieldsProps = { rules: PropRules; presets: readonly PropPreset[]; onEdit: EditRules };

/**
 * The select's value when neither a listed firm nor an own preset matches. It must differ from the
 * firm names in PROP_PRESETS, as `choose` looks there first.
 */
const OTHER = 'Other';
/**
 * Sets the ids of the trader's presets apart from firm names, as both are values of one select:
 * the id 'a1' becomes 'user:a1'.
 */
const USER = 'user:';

/** Whose rules the account follows, and its size. */
export function FirmFields({ rules, presets, onEdit }: FirmFieldsProps) {
  // A listed firm goes before an own preset, both in the value of the select and in the choice of
  // fields below it.
  const firm = presetOf(rules);
  const own = ownPresetOf(rules, presets);

  // Finds out which kind of option was chosen by looking its value up, first among the firms and
  // then among the prefixed ids. What is in neither list counts as another firm. That last edit
  // goes without `withSize`, unlike the two that fill in a preset.
  const choose = (value: string) => {
    const chosenFirm = PROP_PRESETS.find((preset) => preset.firm === value);
    const chosenOwn = presets.find(({ id }) => USER + id === value);
    if (chosenFirm) onEdit((now) => fromFirm(chosenFirm, now), true);
    else if (chosenOwn) onEdit((now) => fromOwnPreset(chosenOwn, now), true);
    else onEdit(otherFirm);
  };

  return (
    <>
      <FormField label="Firm">
        {(marks) => (
          <select
            {...marks}
            value={firm?.firm ?? (own ? USER + own.id : OTHER)}
            onChange={({ target }) => choose(target.value)}
          >
            {PROP_PRESETS.map((preset) => (
              <option key={preset.firm}>{preset.firm}</option>
            ))}
            {presets.length > 0 && (
              <optgroup label="Your presets">
                {presets.map(({ id, name }) => (
                  <option key={id} value={USER + id}>
                    {name || 'Unnamed preset'}
                  </option>
                ))}
              </optgroup>
            )}
            <option value={OTHER}>Other firm</option>
          </select>
        )}
      </FormField>
      {firm ? (
        <SizeField
          preset={firm}
          size={rules.size}
          onChoose={(size) => onEdit((now) => refill(now, { size }, presets), true)}
        />
      ) : (
        <>
          {!own && (
            <FormField label="Firm name">
              {(marks) => (
                <SavedField
                  {...marks}
                  maxLength={MAX_FIRM_NAME}
                  stored={rules.firm}
                  write={String}
                  read={(text) => text.trim()}
                  onSave={(name) => onEdit((now) => ({ ...now, firm: name }))}
                  whole
                />
              )}
            </FormField>
          )}
          <AmountField
            required
            money
            label="Starting balance"
            value={rules.size}
            onSave={(size) => onEdit((now) => ({ ...now, size }), true)}
          />
        </>
      )}
    </>
  );
}

/**
 * `onChoose` gets a number, though an option's value comes out of the select as text.
 */
type SizeFieldProps = { preset: FirmPreset; size: number; onChoose: (size: number) => void };

function SizeField({ preset, size, onChoose }: SizeFieldProps) {
  const offered = preset.sizes.map((row) => row.size);
  // An account may have a size that the firm doesn't offer. It is added at the end, so that the
  // select has an option for its value: with 50,000 and 100,000 on offer and 75,000 in the rules,
  // there are three options.
  const sizes = offered.includes(size) ? offered : [...offered, size];
  return (
    <FormField label="Account size">
      {(marks) => (
        <select {...marks} value={size} onChange={({ target }) => onChoose(Number(target.value))}>
          {sizes.map((amount) => (
            <option key={amount} value={amount}>
              {formatCurrency(amount)}
            </option>
          ))}
        </select>
      )}
    </FormField>
  );
}
