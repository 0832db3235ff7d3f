/*
 * Lists the measured goals as cards, or shows an invitation to add one when there are none. The
 * list holds no state of its own: it binds each goal to the callbacks that its card calls without
 * arguments. Goals just deleted are still among `measured` while their place is held, so they
 * count here as cards and towards the limit.
 */
import { Flag, Plus } from 'lucide-react';
import type { ComponentProps } from 'react';
import type { GoalProgress } from '../../shared/goals/goalStatus';
import { type Goal, MAX_GOALS } from '../../shared/goals/goals';
import { Button } from '../kit/buttons/Button';
import { EmptyState } from '../kit/messages/EmptyState';
import { classNames } from '../kit/styles/classNames';
import { GoalCard } from './GoalCard';
import styles from './GoalList.module.css';

type GoalListProps = {
  measured: readonly GoalProgress[];
  /** Its place stays free for a while. */
  isDeleted: (goal: Goal) => boolean;
  /**
   * Spread before the section's own label, `data-find` and class, so those win where both give a
   * value.
   */
  areaProps: ComponentProps<'section'>;
  today: string;
  /**
   * Compared by id, so it need not be the same object as the goal in `measured`. Undefined marks
   * no card and gives the list its `alone` class.
   */
  featured: Goal | undefined;
  /**
   * Reached only from goals of type 'profit'; the other cards get no `onFeature`.
   */
  onFeature: (goal: Goal) => void;
  onAdd: () => void;
  onEdit: (goal: Goal) => void;
  onDelete: (goal: Goal) => void;
};

/** Every goal as a card. */
export function GoalList(props: GoalListProps) {
  const { measured, isDeleted, areaProps, today, featured, onFeature, onAdd, onEdit, onDelete } = props;
  // Held places count, so after the last goal is deleted this view waits until its place is given
  // up too. `areaProps` are not used here, as there are no places to hold.
  if (measured.length === 0) return <NoGoals onAdd={onAdd} />;
  // The button at the end goes by the number of places. With `MAX_GOALS` places it is left out,
  // even if one of them belongs to a deleted goal, and returns when that place is gone.
  return (
    <section
      {...areaProps}
      aria-label="Active goals"
      data-find="goals:active"
      className={classNames('card', styles.list, !featured && styles.alone)}
    >
      <h2>Active goals</h2>
      <ul>
        {measured.map((progress) => {
          const { goal } = progress;
          return (
            <GoalCard
              key={goal.id}
              progress={progress}
              today={today}
              isDeleted={isDeleted(goal)}
              featured={goal.id === featured?.id}
              onFeature={goal.type === 'profit' ? () => onFeature(goal) : undefined}
              onEdit={() => onEdit(goal)}
              onDelete={() => onDelete(goal)}
            />
          );
        })}
      </ul>
      {measured.length < MAX_GOALS && (
        <button type="button" className={styles.add} onClick={onAdd}>
          <Plus aria-hidden />
          New goal
        </button>
      )}
    </section>
  );
}

/**
 * Has the same label and `data-find` as the filled list, so the section is found under one name in
 * both states.
 */
function NoGoals({ onAdd }: { onAdd: () => void }) {
  const add = (
    <Button kind="primary" icon={Plus} onClick={onAdd}>
      New goal
    </Button>
  );
  return (
    <section aria-label="Active goals" data-find="goals:active" className="card">
      <EmptyState icon={Flag} title="No goals yet." action={add}>
        Add a profit target, a win rate, a daily loss cap, checklist adherence, a diary streak or a most-trades-a-day
        rule.
      </EmptyState>
    </section>
  );
}
