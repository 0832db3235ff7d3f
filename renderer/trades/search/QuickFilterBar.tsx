/*
 * Draws the quick filter from what its parent passes in and keeps no state of its own. Typing or
 * pressing a chip hands `onChange` a whole new filter, copied from the current one with one part
 * replaced, and the parent must pass it back before the bar shows it. Pressing the chosen session
 * or side again sets that part to null.
 */
import { X } from 'lucide-react';
import type { SessionTime } from '../../../shared/time/sessionTimes';
import { LinkButton } from '../../kit/buttons/LinkButton';
import { Chip } from '../../kit/choices/Chip';
import { SearchField } from '../../kit/fields/SearchField';
import styles from './QuickFilterBar.module.css';
import { isQuickFilterActive, NO_QUICK_FILTER, type QuickCounts, type QuickFilter } from './quickFilter';

type QuickFilterBarProps = {
  filter: QuickFilter;
  onChange: (filter: QuickFilter) => void;
  /**
   * Labels must differ from each other: they are the React keys, the value kept in the filter and
   * the keys of the counts.
   */
  sessions: readonly SessionTime[];
  counts: QuickCounts;
};

export function QuickFilterBar({ filter, onChange, sessions, counts }: QuickFilterBarProps) {
  // A label that no session bears leaves every session chip unpressed, All included, since All
  // stands for null alone.
  const { session: chosen, side } = filter;
  return (
    <search aria-label="Quick filter" className={styles.bar}>
      <div className={styles.text}>
        <SearchField
          label="Filter trades"
          placeholder="Filter trades by symbol, setup, strategy, notes…"
          value={filter.text}
          onChange={(text) => onChange({ ...filter, text })}
        />
        {isQuickFilterActive(filter) && (
          <LinkButton icon={X} onClick={() => onChange(NO_QUICK_FILTER)}>
            Clear
          </LinkButton>
        )}
      </div>
      {/* biome-ignore lint/a11y/useSemanticElements: a fieldset would bring a box and a legend of its own */}
      <div role="group" aria-label="Session" className={styles.group}>
        <span className={styles.caption}>Session</span>
        <Chip pressed={chosen === null} onClick={() => onChange({ ...filter, session: null })}>
          All
        </Chip>
        {sessions.map(({ label }) => (
          <Chip
            key={label}
            pressed={chosen === label}
            count={counts.sessions.get(label) ?? 0}
            onClick={() => onChange({ ...filter, session: chosen === label ? null : label })}
          >
            {label}
          </Chip>
        ))}
      </div>
      {/* biome-ignore lint/a11y/useSemanticElements: a fieldset would bring a box and a legend of its own */}
      <div role="group" aria-label="Side" className={styles.group}>
        {SIDES.map(({ value, label }) => (
          <Chip
            key={value}
            pressed={side === value}
            count={counts[value]}
            onClick={() => onChange({ ...filter, side: side === value ? null : value })}
          >
            {label}
          </Chip>
        ))}
      </div>
    </search>
  );
}

/**
 * Read only while rendering, so it may stand below the component. `as const` keeps the values
 * literal, which lets them index `counts`.
 */
const SIDES = [
  { value: 'long', label: 'Long' },
  { value: 'short', label: 'Short' },
] as const;
