import { useRef } from 'react';
import { FormField } from '../../kit/controls/FormField';
import { useSavedText } from '../../kit/useSavedText';
import { MoneyBox } from './MoneyBox';
import { readAmount, writeAmount } from './readAmount';

type RuleNumberProps = {
  label: string;
  value: number | null;
  /** Gets each valid entry while it is being typed; null comes from a field that is optional alone. */
  onChange: (value: number | null) => void;
  /** Dollars and cents; anything else is a count. */
  money?: boolean;
  /** The field may be empty, which is then said by this text. */
  optional?: string;
  title?: string;
};

export function RuleNumber({ label, value, onChange, money = false, optional, title }: RuleNumberProps) {
  const box = useRef<HTMLInputElement>(null);
  const field = useSavedText<number | null>({
    stored: value,
    write: writeAmount,
    read(text) {
      // The browser's own number box tells of a lone "-" as if it were empty.
      const amount = box.current?.validity.badInput ? undefined : readAmount(text);
      if (amount === null) return optional === undefined ? 0 : null;
      return amount === undefined || money ? amount : Math.round(amount);
    },
    onSave: onChange,
    atOnce: true,
  });
  return (
    <FormField label={label} title={title}>
      {(marks) => (
        <MoneyBox money={money}>
          <input
            {...marks}
            {...field.props}
            ref={box}
            type="number"
            min={0}
            step={money ? 50 : 1}
            placeholder={optional}
            onBlur={({ target }) => {
              field.props.onBlur();
              if (target.validity.badInput) target.value = '';
            }}
            // The wheel would change the number when the trader only wants to scroll on.
            onWheel={(event) => event.currentTarget.blur()}
          />
        </MoneyBox>
      )}
    </FormField>
  );
}
