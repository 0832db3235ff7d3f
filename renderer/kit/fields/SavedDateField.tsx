import type { ComponentProps } from 'react';
import { readDate } from '../../../shared/time/dateFormat';
import { formatDay } from '../../../shared/values/format';
import { DayBox } from './DayBox';
import { useSavedText } from './useSavedText';

type SavedDateFieldProps = Omit<ComponentProps<'input'>, 'type' | 'value' | 'onChange' | 'onBlur' | 'onKeyDown'> & {
  /** YYYY-MM-DD, or null for none. */
  stored: string | null;
  /** Gets each day while it is being typed; null comes from a field that has an `empty` text alone. */
  onSave: (day: string | null) => void;
  /** There may be no day, which is then said by this text. */
  empty?: string;
};

/** A day that takes effect at once, in the trader's own date format. A text that is no day changes nothing. */
export function SavedDateField({ stored, onSave, empty, className, ...rest }: SavedDateFieldProps) {
  const { refused, props } = useSavedText<string | null>({
    stored,
    write: (day) => formatDay(day ?? ''),
    read: (text) => (text.trim() === '' && empty !== undefined ? null : (readDate(text) ?? undefined)),
    onSave,
    atOnce: true,
  });
  return (
    <DayBox day={stored ?? ''} className={className} onChoose={(day) => day !== stored && onSave(day)}>
      <input
        autoComplete="off"
        spellCheck={false}
        data-typed-anew
        placeholder={empty}
        aria-invalid={refused || undefined}
        {...rest}
        {...props}
        type="text"
      />
    </DayBox>
  );
}
