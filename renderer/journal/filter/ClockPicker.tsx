/*
 * Lets the trader pick a time of day from separate lists for the hour, the minute and, on a
 * 12-hour clock, the half of the day. Each list changes its own part of one base time and reports
 * a whole time, so the caller never has to put parts together.
 */
import type { TimeFormat } from '../../../shared/time/dateFormat';
import styles from './ClockPicker.module.css';
import { CLOCK_HOURS, isAfternoon, shownHour, withHalf, withMinute, withShownHour } from './clockTime';

/**
 * Two digits like the minutes in "HH:MM", so that the end of the base time matches an option as it
 * stands.
 */
const MINUTES = Array.from({ length: 60 }, (_, minute) => twoDigits(minute));
const HALVES = ['AM', 'PM'];

type ClockPickerProps = {
  label: 'From' | 'To';
  /** "HH:MM"; undefined while no time is chosen. */
  time: string | undefined;
  /** Stands in for the parts that are not chosen yet. */
  fallback: string;
  clock: TimeFormat;
  onChange: (time: string) => void;
};

export function ClockPicker({ label, time, fallback, clock, onChange }: ClockPickerProps) {
  // While no time is chosen, the first pick changes the fallback and so fills in the other parts
  // too.
  const base = time ?? fallback;
  // The options and the shown value must both go through this, or the list finds no match: 9 is
  // "09" on a 24-hour clock and "9" on a 12-hour one.
  const hourText = clock === '24h' ? twoDigits : String;
  // Keeps the fallback from looking like a choice: undefined makes a list show "--".
  const shown = (part: string) => (time === undefined ? undefined : part);
  return (
    <span className={styles.clock}>
      <Part
        name={`${label} hour`}
        options={CLOCK_HOURS[clock].map(hourText)}
        value={shown(hourText(shownHour(base, clock)))}
        onChoose={(hour) => onChange(withShownHour(base, Number(hour), clock))}
      />
      :
      <Part
        name={`${label} minute`}
        options={MINUTES}
        value={shown(base.slice(3))}
        onChoose={(minute) => onChange(withMinute(base, minute))}
      />
      {clock === '12h' && (
        <Part
          name={`${label} AM or PM`}
          options={HALVES}
          value={shown(isAfternoon(base) ? 'PM' : 'AM')}
          onChoose={(half) => onChange(withHalf(base, half === 'PM'))}
        />
      )}
    </span>
  );
}

type PartProps = {
  name: string;
  options: readonly string[];
  value: string | undefined;
  onChoose: (option: string) => void;
};

/**
 * The "--" option exists only while nothing is chosen, so a time that is set can't be emptied from
 * here.
 */
function Part({ name, options, value, onChoose }: PartProps) {
  return (
    <select aria-label={name} value={value ?? ''} onChange={(event) => onChoose(event.target.value)}>
      {value === undefined && <option value="">--</option>}
      {options.map((option) => (
        <option key={option}>{option}</option>
      ))}
    </select>
  );
}

function twoDigits(number: number): string {
  return String(number).padStart(2, '0');
}
