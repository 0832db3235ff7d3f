import { MoneyBox } from '../../kit/fields/MoneyBox';
import { NumberInput } from '../../kit/fields/NumberInput';
import { type NumberRange, readNumber } from './numberRange';

export type RangeInputProps = {
  id?: string;
  label: string;
  value: number | null;
  /** Gets each valid entry while it is being typed; null comes from a field that has an `empty` text alone. */
  onChange: (value: number | null) => void;
  range: NumberRange;
  /** The field may be empty, which is then said by this text. */
  empty?: string;
};

export function RangeInput({ id, label, value, onChange, range, empty }: RangeInputProps) {
  const { step, money = false, aboveZero, least = aboveZero ? step : 0, most, cap = most } = range;
  const read = (text: string) => {
    const typed = readNumber(text, range);
    return typed === null && empty === undefined ? undefined : typed;
  };
  return (
    <MoneyBox money={money}>
      <NumberInput
        id={id}
        aria-label={label}
        stored={value}
        read={read}
        onSave={onChange}
        min={money ? 0 : least}
        max={cap}
        step={step}
        placeholder={empty}
      />
    </MoneyBox>
  );
}
