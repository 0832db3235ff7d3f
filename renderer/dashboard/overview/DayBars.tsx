/*
 * Draws a button per day as a bar, its height set against the busiest day shown, and lets the
 * keyboard walk along the bars. A key press is turned into a place by placeAfterKey, move focuses
 * the button there, and the button's focus handler stores the place. Focus thus leads and state
 * follows, whether it came by key, Tab or mouse.
 */
import { type KeyboardEvent, useState } from 'react';
import type { TradesByDay } from '../../../shared/stats/tradesByDay';
import { formatDay, tradeCount } from '../../../shared/values/format';
import styles from './DayBars.module.css';

/**
 * Older days beyond this count are not drawn, and a note under the bars then says so.
 */
const MOST = 80;

type DayBarsProps = {
  /** First day first. */
  days: readonly string[];
  byDay: TradesByDay;
  onOpen: (day: string) => void;
};

/** How many trades each of the latest days had; one stop for the Tab key, from which the arrow keys lead on. */
export function DayBars({ days, byDay, onOpen }: DayBarsProps) {
  const shown = days.slice(-MOST);
  const counts = shown.map((day) => byDay.get(day)?.length ?? 0);
  // At least 1, so the height never divides by 0, even when no day is shown. With a highest of 20,
  // a day of 5 trades is 25% high; a day of 1 would be 5% and is raised to 8% to stay visible.
  const highest = Math.max(1, ...counts);
  const last = shown.length - 1;
  const [chosen, setChosen] = useState(last);
  // The stored place can lie past the end once the list gets shorter. Without this limit no bar
  // would have tabIndex 0, and Tab would skip the group.
  const active = Math.min(chosen, last);

  function move(event: KeyboardEvent<HTMLElement>): void {
    const next = placeAfterKey(event.key, active, last);
    // Compared with undefined, as 0 is a valid place. Other keys, Tab among them, leave here with
    // their usual effect intact.
    if (next === undefined) return;
    event.preventDefault();
    event.currentTarget.querySelectorAll('button')[next]?.focus();
  }

  return (
    <div className={styles.holder}>
      {/* biome-ignore lint/a11y/useSemanticElements: a fieldset is for fields */}
      <div
        role="group"
        aria-label="Trades per day. Arrow keys move between days, Enter opens one."
        className={styles.bars}
        style={{ '--days': shown.length }}
        onKeyDown={move}
      >
        {shown.map((day, place) => {
          const count = counts[place] ?? 0;
          const name = `${formatDay(day)}: ${tradeCount(count)}`;
          return (
            <button
              key={day}
              type="button"
              title={name}
              aria-label={name}
              tabIndex={place === active ? 0 : -1}
              style={{ height: `${Math.max(8, (count / highest) * 100)}%` }}
              onFocus={() => setChosen(place)}
              onClick={() => onOpen(day)}
            />
          );
        })}
      </div>
      {days.length > MOST && <span className="muted small">Latest {MOST} trading days</span>}
    </div>
  );
}

/**
 * Stops at both ends instead of wrapping: from place 0 ArrowLeft gives 0 again, and from the last
 * place ArrowRight gives the last.
 */
function placeAfterKey(key: string, place: number, last: number): number | undefined {
  switch (key) {
    case 'ArrowLeft':
    case 'ArrowDown':
      return Math.max(0, place - 1);
    case 'ArrowRight':
    case 'ArrowUp':
      return Math.min(last, place + 1);
    case 'Home':
      return 0;
    case 'End':
      return last;
    default:
      return undefined;
  }
}
