/*
 * Offers the goal types as radio buttons in two blocks, the second for prop accounts. Both blocks
 * are drawn by one function from lists of kinds, so a kind added to either list appears without a
 * change here. The choice is held by the parent: `value` says which is ticked and `onChange`
 * reports the type picked.
 */
import { GOAL_KINDS, type GoalKind, PROP_GOAL_KINDS } from '../../../shared/goals/goalKinds';
import type { GoalType } from '../../../shared/goals/goals';
import styles from './KindChoices.module.css';

type KindChoicesProps = { value: GoalType; onChange: (type: GoalType) => void };

/** What a goal can be about. */
export function KindChoices({ value, onChange }: KindChoicesProps) {
  // The shared `name` makes both blocks one group for the browser, so the arrow keys move across
  // them and one choice replaces another.
  const choice = ({ type, label, hint }: GoalKind) => (
    <label key={type} className={styles.kind}>
      <input type="radio" name="goal-type" checked={type === value} onChange={() => onChange(type)} />
      <b>{label}</b>
      <small>{hint}</small>
    </label>
  );
  return (
    <div role="radiogroup" aria-label="Goal type" className={styles.choices}>
      <div className={styles.kinds}>{GOAL_KINDS.map(choice)}</div>
      <p className={`small muted ${styles.caption}`}>Prop accounts</p>
      <div className={`${styles.kinds} ${styles.prop}`}>{PROP_GOAL_KINDS.map(choice)}</div>
    </div>
  );
}
