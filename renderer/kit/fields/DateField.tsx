import { type ComponentProps, useState } from 'react';
import { readDate } from '../../../shared/time/dateFormat';
import { formatDay } from '../../../shared/values/format';
import { DayBox } from './DayBox';

type DateFieldProps = Omit<ComponentProps<'input'>, 'type' | 'value' | 'onChange' | 'onBlur'> & {
  /** YYYY-MM-DD, or empty. */
  value: string;
  /** Gets each day that is typed or chosen, and the empty text while what stands there is no day. */
  onChange: (day: string) => void;
};

/** A day of a form, in the trader's own date format. */
export function DateField({ value, onChange, className, ...rest }: DateFieldProps) {
  const [typed, setTyped] = useState<string | null>(null);
  const typedDay = typed === null ? value : (readDate(typed) ?? '');
  // A text that no longer belongs to the value has been overtaken from outside.
  const text = typed !== null && typedDay === value ? typed : formatDay(value);
  const isWrong = typed !== null && typed.trim() !== '' && typedDay === '' && text === typed;

  return (
    <DayBox
      day={value}
      className={className}
      onChoose={(day) => {
        setTyped(null);
        if (day !== value) onChange(day);
      }}
    >
      <input
        autoComplete="off"
        spellCheck={false}
        data-typed-anew
        placeholder={formatDay('2026-06-10')}
        aria-invalid={isWrong || undefined}
        {...rest}
        type="text"
        value={text}
        onChange={({ target }) => {
          setTyped(target.value);
          const day = readDate(target.value) ?? '';
          if (day !== value) onChange(day);
        }}
        onBlur={() => {
          // While another window is in front the typing only waits.
          if (!isWrong && document.hasFocus()) setTyped(null);
        }}
      />
    </DayBox>
  );
}
