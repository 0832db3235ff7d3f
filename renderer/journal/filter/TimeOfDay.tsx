/*
 * Shows the time-of-day part of a filter: a switch between the 12-hour and 24-hour clock and one
 * picker for each end of the window. The window belongs to the parent, which gets a complete new
 * one through `onChange`, or undefined once the limit is lifted. The clock choice goes to the
 * display preferences instead and leaves the window untouched.
 */
import type { TimeFormat } from '../../../shared/time/dateFormat';
import type { TimeWindow } from '../../../shared/trades/tradeFilter';
import { LinkButton } from '../../kit/buttons/LinkButton';
import { Segmented, type SegmentedOption } from '../../kit/choices/Segmented';
import { useDisplayPrefs } from '../../kit/display/useDisplayPrefs';
import { ClockPicker } from './ClockPicker';
import styles from './DateMenu.module.css';

const CLOCKS: readonly SegmentedOption<TimeFormat>[] = [
  { value: '12h', label: '12h', title: '12-hour clock (2:25 PM), everywhere in Kestrune' },
  { value: '24h', label: '24h', title: '24-hour clock (14:25), everywhere in Kestrune' },
];
/**
 * Stands in for the end not picked yet, so a window is never half set: choosing 09:30 as From with
 * no window gives 09:30 to 23:59.
 */
const WHOLE_DAY: TimeWindow = { from: '00:00', to: '23:59' };

type TimeOfDayProps = { time: TimeWindow | undefined; onChange: (time: TimeWindow | undefined) => void };

/** Keeps the trades that were entered between two times of day. */
export function TimeOfDay({ time, onChange }: TimeOfDayProps) {
  const [display, setDisplay] = useDisplayPrefs();
  const picker = (end: 'from' | 'to', label: 'From' | 'To') => (
    <div className={styles.row}>
      {label}
      <ClockPicker
        label={label}
        time={time?.[end]}
        fallback={WHOLE_DAY[end]}
        clock={display.timeFormat}
        onChange={(chosen) => onChange({ ...(time ?? WHOLE_DAY), [end]: chosen })}
      />
    </div>
  );
  return (
    <section className={styles.section} aria-label="Time of day">
      <div className={styles.row}>
        <span>Time of day</span>
        <Segmented
          label="Clock"
          options={CLOCKS}
          value={display.timeFormat}
          onChange={(timeFormat) => setDisplay({ ...display, timeFormat })}
          tight
        />
      </div>
      {picker('from', 'From')}
      {picker('to', 'To')}
      {time && <LinkButton onClick={() => onChange(undefined)}>Any time</LinkButton>}
    </section>
  );
}
