/*
 * Edits the date part of a filter: a preset period or a custom range, and a window within the day.
 * It holds none of this itself: each control makes a new date filter from the one it was given and
 * hands it to the caller, whose next render shows the result. Choosing a preset replaces only the
 * preset and the anchor, so the time of day and the custom range's days stay for later.
 */
import { CalendarDays, ChevronLeft, ChevronRight } from 'lucide-react';
import type { DateFilter, DatePreset, TimeWindow } from '../../../shared/trades/tradeFilter';
import { IconButton } from '../../kit/buttons/IconButton';
import { useDisplay } from '../../kit/display/DisplayProvider';
import type { Option } from '../../kit/display/displayPrefs';
import { SavedDateField } from '../../kit/fields/SavedDateField';
import { Dropdown } from '../../kit/menus/Dropdown';
import { DropdownOption } from '../../kit/menus/DropdownOption';
import { classNames } from '../../kit/styles/classNames';
import { todayIn } from '../localToday';
import { useTodayIn } from '../useToday';
import styles from './DateMenu.module.css';
import { clockText, periodLabel, stepPeriod } from './period';
import { TimeOfDay } from './TimeOfDay';

const DATE_PRESETS: readonly Option<DatePreset>[] = [
  { value: 'all', label: 'All time' },
  { value: 'day', label: 'Today' },
  { value: 'week', label: 'This week' },
  { value: 'month', label: 'This month' },
  { value: 'year', label: 'This year' },
  { value: 'custom', label: 'Custom range' },
];

type DateMenuProps = { date: DateFilter; onChange: (date: DateFilter) => void };

/** The period and the time of day, with a step to the neighbouring period on either side. */
export function DateMenu({ date, onChange }: DateMenuProps) {
  const { weekStart } = useDisplay();
  const { preset, time } = date;
  // All time and a custom range have no period before or after them, so they get neither the step
  // buttons nor the frame around them.
  const hasNeighbours = preset !== 'all' && preset !== 'custom';
  const today = useTodayIn(preset);
  const label = periodLabel(date, today, weekStart) + (time ? ` · ${clockText(time)}` : '');

  const step = (steps: 1 | -1) => (
    <IconButton
      icon={steps < 0 ? ChevronLeft : ChevronRight}
      label={steps < 0 ? 'Previous period' : 'Next period'}
      onClick={() => onChange(stepPeriod(date, steps))}
    />
  );
  // Called with undefined to lift the limit on the time of day.
  const setTime = (next: TimeWindow | undefined) => {
    // Takes the key out of the copy altogether instead of setting it to undefined; the underscore
    // only catches the value that is dropped.
    const { time: _, ...anyTime } = date;
    onChange(next ? { ...date, time: next } : anyTime);
  };

  return (
    <div className={classNames(styles.period, hasNeighbours && styles.framed)}>
      {/* Both before the label: its length must not move them from under the pointer. */}
      {hasNeighbours && step(-1)}
      {hasNeighbours && step(1)}
      <Dropdown
        label={
          <>
            <CalendarDays aria-hidden />
            {label}
          </>
        }
        name={label}
        role="dialog"
        active={preset !== 'all' || time !== undefined}
      >
        {(close) => (
          <>
            <div role="menu" aria-label="Period">
              {DATE_PRESETS.map((option) => (
                <DropdownOption
                  key={option.value}
                  selected={option.value === preset}
                  onSelect={() => {
                    // The anchor is set anew even if the preset is already the chosen one: after
                    // steps back through the months, "This month" leads to the current month
                    // again.
                    onChange({ ...date, preset: option.value, anchor: todayIn(option.value, weekStart) });
                    // A custom range still needs its two days, and their fields appear in this
                    // same menu, so it stays open.
                    if (option.value !== 'custom') close();
                  }}
                >
                  {option.label}
                </DropdownOption>
              ))}
            </div>
            {preset === 'custom' && (
              <div className={styles.fields}>
                <DayField label="From" day={date.from} onChange={(from) => onChange({ ...date, from })} />
                <DayField label="To" day={date.to} onChange={(to) => onChange({ ...date, to })} />
              </div>
            )}
            <TimeOfDay time={time} onChange={setTime} />
          </>
        )}
      </Dropdown>
    </div>
  );
}

type DayFieldProps = { label: string; day: string; onChange: (day: string) => void };

/**
 * An emptied field changes nothing: an empty day is falsy and doesn't reach the caller, so the
 * range keeps the day it had. Each field sets its own end of the range and leaves the other alone.
 */
function DayField({ label, day, onChange }: DayFieldProps) {
  return (
    <div className={styles.row}>
      {label}
      <SavedDateField aria-label={label} stored={day} onSave={(chosen) => chosen && onChange(chosen)} />
    </div>
  );
}
