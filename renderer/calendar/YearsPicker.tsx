import { useState } from 'react';
import { isYearCount, MAX_YEARS, type YearCount } from '../../shared/stats/yearlyPerformance';
import { startHere } from '../kit/focus/startHere';
import { Dropdown } from '../kit/menus/Dropdown';
import { DropdownOption } from '../kit/menus/DropdownOption';
import styles from './YearlyPerformance.module.css';

const YEAR_CHOICES: readonly YearCount[] = [1, 2, 3, 'all'];

type YearsPickerProps = { count: YearCount; onChange: (count: YearCount) => void };

/** How many years a table shows: a ready choice, or any number typed. */
export function YearsPicker({ count, onChange }: YearsPickerProps) {
  const [text, setText] = useState('');

  /** False for a text that is no number of years. */
  function apply(typed: string): boolean {
    const years = Number(typed);
    if (typed === '' || !isYearCount(years)) return false;
    onChange(years);
    return true;
  }

  return (
    <div className={styles.picker}>
      <Dropdown label={yearsLabel(count)} align="end">
        {(close) => (
          <>
            <input
              type="number"
              min={1}
              max={MAX_YEARS}
              step={1}
              placeholder="Years"
              aria-label="Number of years"
              ref={startHere}
              value={text}
              onChange={(event) => {
                setText(event.target.value);
                apply(event.target.value);
              }}
              onKeyDown={(event) => {
                if (event.key !== 'Enter' || !apply(text)) return;
                setText('');
                close();
              }}
            />
            {YEAR_CHOICES.map((choice) => (
              <DropdownOption
                key={choice}
                selected={choice === count}
                onSelect={() => {
                  onChange(choice);
                  setText('');
                  close();
                }}
              >
                {yearsLabel(choice)}
              </DropdownOption>
            ))}
          </>
        )}
      </Dropdown>
    </div>
  );
}

function yearsLabel(count: YearCount): string {
  if (count === 'all') return 'All years';
  return count === 1 ? '1 year' : `${count} years`;
}
