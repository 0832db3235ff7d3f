import { useId } from 'react';
import styles from './Choice.module.css';

type ChoiceProps = { selected: boolean; onSelect: () => void; title: string; text: string; badge?: string };

/** One option of a few that each need a word of explanation. */
export function Choice({ selected, onSelect, title, text, badge }: ChoiceProps) {
  const id = useId();
  return (
    <label className={styles.choice}>
      <input
        type="radio"
        name="setup-choice"
        aria-labelledby={id}
        aria-describedby={`${id}-text`}
        checked={selected}
        readOnly
        // Not its change: the option that is on already can be chosen too.
        onClick={onSelect}
      />
      <span>
        <span id={id}>{title}</span>
        {badge && <span className="badge">{badge}</span>}
      </span>
      <small id={`${id}-text`}>{text}</small>
    </label>
  );
}
