/*
 * Splits a minute of the day over two lists, hours and minutes, and puts it together again at each
 * choice. It holds no state: the host passes the minute in and gets the new one through
 * `onChange`.
 */
import { clock } from '../../../shared/values/format';
import { FormField } from '../../kit/fields/FormField';
import { startHere } from '../../kit/focus/startHere';
import styles from './TimePicker.module.css';

const HOURS = Array.from({ length: 24 }, (_, hour) => hour);
const MINUTES = Array.from({ length: 12 }, (_, index) => index * 5);

type TimePickerProps = {
  label: string;
  /** Of the day. */
  minute: number;
  onChange: (minute: number) => void;
  /** The keyboard starts here. */
  autoFocus?: boolean;
};

/** One time of the day, to five minutes; a time between them keeps its place in the list. */
export function TimePicker({ label, minute, onChange, autoFocus = false }: TimePickerProps) {
  // 567 gives hour 9 and rest 27; choosing hour 10 then answers 10 * 60 + 27 = 627.
  const hour = Math.floor(minute / 60);
  const rest = minute % 60;
  // A rest of 27 is put between 25 and 30, so that the select has an option for its value. The
  // spread leaves the shared `MINUTES` as it is, and the comparison keeps 5 before 10, which
  // sorting as text wouldn't.
  const minutes = MINUTES.includes(rest) ? MINUTES : [...MINUTES, rest].sort((a, b) => a - b);
  return (
    <FormField label={label} group span={6}>
      {() => (
        <div className={styles.time}>
          <select
            ref={autoFocus ? startHere : undefined}
            aria-label={`${label} hour`}
            value={hour}
            onChange={(event) => onChange(Number(event.target.value) * 60 + rest)}
          >
            {HOURS.map((value) => (
              <option key={value} value={value}>
                {clock(value * 60).replace(':00', '')}
              </option>
            ))}
          </select>
          <select
            aria-label={`${label} minutes`}
            value={rest}
            onChange={(event) => onChange(hour * 60 + Number(event.target.value))}
          >
            {minutes.map((value) => (
              <option key={value} value={value}>
                :{String(value).padStart(2, '0')}
              </option>
            ))}
          </select>
        </div>
      )}
    </FormField>
  );
}
