import { Calendar } from 'lucide-react';
import { type ComponentProps, useState } from 'react';
import { readDate } from '../../../shared/time/dateFormat';
import { isCalendarDay, localDay } from '../../../shared/time/days';
import { formatDay } from '../../../shared/values/format';
import { Dropdown } from '../menus/Dropdown';
import { classNames } from '../styles/classNames';
import styles from './DateField.module.css';
import { MonthPicker } from './MonthPicker';

type DateFieldProps = Omit<ComponentProps<'input'>, 'type' | 'value' | 'onChange' | 'onBlur'> & {
  /** YYYY-MM-DD, or empty. */
  value: string;
  /** Gets each day that is typed or chosen, and the empty text while what stands there is no day. */
  onChange: (day: string) => void;
  /** There is always a day: what is none is passed over, and gone when the field is left. */
  required?: boolean;
};

/** A day in the trader's own date format, typed or chosen from a calendar. */
export function DateField({ value, onChange, required = false, className, ...rest }: DateFieldProps) {
  const [typed, setTyped] = useState<string | null>(null);
  const typedDay = typed === null ? value : (readDate(typed) ?? '');
  // A text that no longer belongs to the value has been overtaken from outside.
  const text = typed !== null && (required || typedDay === value) ? typed : formatDay(value);
  const isWrong = typed !== null && typed.trim() !== '' && typedDay === '' && text === typed;

  return (
    <span className={classNames(styles.field, className)}>
      <input
        autoComplete="off"
        spellCheck={false}
        placeholder={formatDay('2026-06-10')}
        aria-invalid={isWrong || undefined}
        {...rest}
        type="text"
        required={required}
        value={text}
        onChange={({ target }) => {
          setTyped(target.value);
          const day = readDate(target.value) ?? '';
          if (day !== value && (day !== '' || !required)) onChange(day);
        }}
        onBlur={() => {
          if (!isWrong || required) setTyped(null);
        }}
      />
      <Dropdown
        label={<Calendar aria-hidden />}
        name="Choose a day"
        align="end"
        chevron={false}
        buttonClassName={styles.open}
      >
        {(close) => (
          <MonthPicker
            start={isCalendarDay(value) ? value : localDay(new Date())}
            chosen={value}
            onChoose={(day) => {
              setTyped(null);
              if (day !== value) onChange(day);
              close();
            }}
          />
        )}
      </Dropdown>
    </span>
  );
}
