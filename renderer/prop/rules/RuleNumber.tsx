import { readAmount } from '../../journal/figures/readAmount';
import { FormField } from '../../kit/fields/FormField';
import { MoneyBox } from '../../kit/fields/MoneyBox';
import { NumberInput } from '../../kit/fields/NumberInput';

type RuleNumberProps = {
  label: string;
  value: number | null;
  /** Gets each valid entry while it is being typed; null comes from a field that is optional alone. */
  onChange: (value: number | null) => void;
  /** Dollars and cents; anything else is a count. */
  money?: boolean;
  /** The field may be empty, which is then said by this text. */
  optional?: string;
  /** 0 is refused. */
  aboveZero?: boolean;
  title?: string;
};

export function RuleNumber({ label, value, onChange, money = false, optional, aboveZero, title }: RuleNumberProps) {
  const read = (text: string) => {
    const typed = readAmount(text, money);
    const amount = typed === null && optional === undefined ? 0 : typed;
    if (aboveZero && amount === 0) return undefined;
    return !amount || money ? amount : Math.round(amount);
  };
  return (
    <FormField label={label} title={title}>
      {(marks) => (
        <MoneyBox money={money}>
          <NumberInput
            {...marks}
            stored={value}
            read={read}
            onSave={onChange}
            min={0}
            step={money ? 50 : 1}
            placeholder={optional}
          />
        </MoneyBox>
      )}
    </FormField>
  );
}
