import { FormField } from '../../kit/controls/FormField';
import { SavedField } from '../../kit/controls/SavedField';
import { MoneyBox } from '../rules/MoneyBox';
import { readAmount, writeAmount } from '../rules/readAmount';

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
              const amount = readAmount(text);
              return amount === null && props.required ? undefined : amount;
            }}
            onSave={(amount) => {
              if (!props.required) props.onSave(amount);
              else if (amount !== null) props.onSave(amount);
            }}
          />
        </MoneyBox>
      )}
    </FormField>
  );
}
