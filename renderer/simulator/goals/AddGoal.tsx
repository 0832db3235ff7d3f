/*
 * Offers the goal kinds that aren't in the list yet and hands the picked one to onAdd, with no
 * value and not strict. The select's value is constant, so it goes back to its prompt after each
 * pick.
 */
import { type EdgeGoal, GOAL_INFO, GOAL_KINDS } from '../../../shared/simulator/goals/edgeGoals';

type AddGoalProps = { goals: readonly EdgeGoal[]; onAdd: (goal: EdgeGoal) => void };

/** A list that acts: what is picked becomes the last goal. */
export function AddGoal({ goals, onAdd }: AddGoalProps) {
  const missing = GOAL_KINDS.filter((kind) => goals.every((goal) => goal.kind !== kind));
  if (missing.length === 0) return null;
  const add = (chosen: string) => {
    // Finding the text among the missing kinds also gives it the type of a kind.
    const kind = missing.find((other) => other === chosen);
    if (kind) onAdd({ kind, value: null, strict: false });
  };
  return (
    <select aria-label="Add a goal" value="" onChange={({ target }) => add(target.value)}>
      <option value="" disabled>
        Add a goal…
      </option>
      {missing.map((kind) => (
        <option key={kind} value={kind}>
          {GOAL_INFO[kind].label}
        </option>
      ))}
    </select>
  );
}
