/*
 * Sets a calendar button beside whatever input the caller passes in, and hands the day picked
 * there to `onChoose`. It keeps no day itself: typing is the business of the input, and the caller
 * brings both ways together in `day`.
 */
import { Calendar } from 'lucide-react';
import type { ReactNode } from 'react';
import { isCalendarDay, localDay } from '../../../shared/time/days';
import { Dropdown } from '../menus/Dropdown';
import { classNames } from '../styles/classNames';
import styles from './DayBox.module.css';
import { MonthPicker } from './MonthPicker';

type DayBoxProps = {
  /** YYYY-MM-DD, or empty. */
  day: string;
  onChoose: (day: string) => void;
  className?: string;
  /** The box in which the day is typed. */
  children: ReactNode;
};

/** A day that is typed or chosen from a calendar. */
export function DayBox({ day, onChoose, className, children }: DayBoxProps) {
  // An empty `day` gives the calendar no month to show, so it starts at today; `chosen` still gets
  // the empty text, and no day is marked.
  return (
    <span className={classNames(styles.field, className)}>
      {children}
      <Dropdown
        label={<Calendar aria-hidden />}
        name="Choose a day"
        role="dialog"
        align="end"
        chevron={false}
        buttonClassName={styles.open}
      >
        {(close) => (
          <MonthPicker
            start={isCalendarDay(day) ? day : localDay(new Date())}
            chosen={day}
            onChoose={(chosen) => {
              onChoose(chosen);
              close();
            }}
          />
        )}
      </Dropdown>
    </span>
  );
}
