/*
 * Draws the controls that decide how a table of times groups its trades, and keeps no state of its
 * own: the settings come in, and each change goes out through onChange as a whole new object. The
 * controls for width, hours and empty ranges appear only in the 'ranges' mode. The start and end
 * lists are each built from the other's current value, so a pick from either keeps start below
 * end.
 */
import { clock } from '../../../shared/values/format';
import { Segmented } from '../../kit/choices/Segmented';
import { Select } from '../../kit/choices/Select';
import { TickBox } from '../../kit/choices/TickBox';
import styles from './TimeTableToolbar.module.css';
import { TABLE_MODES, type TimeTableSettings, WIDTHS } from './timeTableSettings';

type TimeTableToolbarProps = { settings: TimeTableSettings; onChange: (settings: TimeTableSettings) => void };

export function TimeTableToolbar({ settings, onChange }: TimeTableToolbarProps) {
  const { mode, width, start, end, showEmpty } = settings;
  // Lays the change over the settings of this render, so the fields it doesn't name keep their
  // values, also those whose controls are hidden in the 'sessions' mode.
  const set = (fields: Partial<TimeTableSettings>) => onChange({ ...settings, ...fields });
  return (
    <>
      <Segmented tight label="Group by" options={TABLE_MODES} value={mode} onChange={(next) => set({ mode: next })} />
      {mode === 'ranges' && (
        <div className={styles.ranges}>
          <NumberList
            label="Width"
            numbers={WIDTHS}
            text={(minutes) => (minutes >= 60 ? `${minutes / 60}h` : `${minutes}m`)}
            value={width}
            onChange={(next) => set({ width: next })}
          />
          <NumberList
            label="Start"
            numbers={hours(0, end - 1)}
            text={hourText}
            value={start}
            onChange={(next) => set({ start: next })}
          />
          <NumberList
            label="End"
            numbers={hours(start + 1, 24)}
            text={hourText}
            value={end}
            onChange={(next) => set({ end: next })}
          />
          <label>
            <TickBox checked={showEmpty} onChange={(next) => set({ showEmpty: next })} />
            Show empty
          </label>
        </div>
      )}
    </>
  );
}

type NumberListProps = {
  label: string;
  numbers: readonly number[];
  text: (number: number) => string;
  value: number;
  onChange: (value: number) => void;
};

/**
 * The options carry their values as text, so numbers become strings on the way in and Number turns
 * the choice back on the way out.
 */
function NumberList({ label, numbers, text, value, onChange }: NumberListProps) {
  const options = numbers.map((number) => ({ value: String(number), label: text(number) }));
  return (
    <span className={styles.list}>
      <span aria-hidden>{label}</span>
      <Select label={label} options={options} value={String(value)} onChange={(next) => onChange(Number(next))} />
    </span>
  );
}

/**
 * Both ends count: with an end of 17 the start list is hours(0, 16), which gives 17 numbers. A
 * last below first gives an empty list.
 */
function hours(first: number, last: number): number[] {
  return Array.from({ length: last - first + 1 }, (_, place) => first + place);
}

/**
 * clock is handed minutes, so hour 9 goes in as 540 and the closing hour 24 as 1440.
 */
function hourText(hour: number): string {
  return clock(hour * 60);
}
