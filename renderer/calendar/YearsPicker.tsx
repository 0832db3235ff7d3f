/*
 * Offers the number of years in a dropdown, by a field to type in and a menu of ready choices.
 * Both report through the same onChange, and the count itself belongs to the caller. A ready
 * choice closes the dropdown at once; typing applies with each change and leaves it open until
 * Enter confirms a valid number.
 */
import { useState } from 'react';
import { isYearCount, MAX_YEARS, type YearCount } from '../../shared/stats/yearlyPerformance';
import { typedNumber } from '../../shared/values/typedNumber';
import { SpinBox } from '../kit/fields/SpinBox';
import { startHere } from '../kit/focus/startHere';
import { Dropdown } from '../kit/menus/Dropdown';
import { DropdownOption } from '../kit/menus/DropdownOption';
import styles from './YearlyPerformance.module.css';

/**
 * Any other number, up to MAX_YEARS, has to be typed.
 */
const YEAR_CHOICES: readonly YearCount[] = [1, 2, 3, 'all'];

type YearsPickerProps = { count: YearCount; onChange: (count: YearCount) => void };

/** How many years a table shows: a ready choice, or any number typed. */
export function YearsPicker({ count, onChange }: YearsPickerProps) {
  return (
    <div className={styles.picker}>
      <Dropdown label={yearsLabel(count)} role="dialog" align="end">
        {(close) => (
          <>
            <YearsField count={count} onChange={onChange} onDone={close} />
            <div role="menu" aria-label="Years">
              {YEAR_CHOICES.map((choice) => (
                <DropdownOption
                  key={choice}
                  selected={choice === count}
                  onSelect={() => {
                    onChange(choice);
                    close();
                  }}
                >
                  {yearsLabel(choice)}
                </DropdownOption>
              ))}
            </div>
          </>
        )}
      </Dropdown>
    </div>
  );
}

/** The table follows while the number is typed; a text that is none leaves it as it was. */
function YearsField({ count, onChange, onDone }: YearsPickerProps & { onDone: () => void }) {
  // The count at the time the field was mounted. It has no setter, so it stays put while typing
  // changes the count. Starting from 3, typing 5 shows five years, and clearing the field brings
  // back 3.
  const [before] = useState(count);
  const [text, setText] = useState('');
  const typed = typedNumber(text);
  return (
    <SpinBox
      data-at-once
      min={1}
      max={MAX_YEARS}
      placeholder="Years"
      aria-label="Number of years"
      ref={startHere}
      value={text}
      number={typed ?? null}
      onText={(next) => {
        setText(next);
        // The new text is parsed again because typed still belongs to the text of the last render.
        const years = typedNumber(next);
        onChange(isYearCount(years) ? years : before);
      }}
      onKeyDown={(event) => {
        // Enter on an empty or invalid text does nothing, so the dropdown stays open.
        if (event.key !== 'Enter' || !isYearCount(typed)) return;
        // The menu's button gets the focus back, and the same key would press it.
        event.preventDefault();
        onDone();
      }}
    />
  );
}

function yearsLabel(count: YearCount): string {
  if (count === 'all') return 'All years';
  return count === 1 ? '1 year' : `${count} years`;
}
