/*
 * Shows a labelled number box for one rule and passes its text through `readAmount` and
 * `writeAmount`. `required` decides what an emptied box means: without it null is saved as "no
 * value", with it the empty text is no entry at all.
 */
import { readAmount, writeAmount } from '../../journal/figures/readAmount';
import { FormField } from '../../kit/fields/FormField';
import { MoneyBox } from '../../kit/fields/MoneyBox';
import { SavedField } from '../../kit/fields/SavedField';

type AmountFieldProps = {
  label: string;
  value: number | null;
  money?: boolean;
  title?: string;
} & (
  | { required: true; onSave: (value: number) => void }
  | { required?: false; onSave: (value: number | null) => void }
);

/** A number among an account's rules, saved when its box is left. */
export function AmountField(props: AmountFieldProps) {
  const { label, value, money = false, title } = props;
  return (
    <FormField label={label} title={title}>
      {(marks) => (
        <MoneyBox money={money}>
          <SavedField<number | null>
            {...marks}
            inputMode="decimal"
            placeholder="None"
            stored={value}
            write={writeAmount}
            read={(text) => {
              // A required field gives undefined for an empty text, the same answer as for a text
              // that can't be read, so null never stands for its value.
              const amount = readAmount(text, money);
              return amount === null && props.required ? undefined : amount;
            }}
            onSave={(amount) => {
              // The test is on `props.required` itself, as that is how TypeScript tells the two
              // signatures of `onSave` apart. The null check satisfies the one that takes numbers
              // alone.
              if (!props.required) props.onSave(amount);
              else if (amount !== null) props.onSave(amount);
            }}
          />
        </MoneyBox>
      )}
    </FormField>
  );
}
