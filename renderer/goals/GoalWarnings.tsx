/*
 * Names each goal it is given as breached or behind pace, with its figures. It doesn't choose the
 * goals itself: the caller passes those that need a warning, and may pass deleted ones whose line
 * is kept in place for a while.
 */
import { TriangleAlert } from 'lucide-react';
import type { GoalProgress } from '../../shared/goals/goalStatus';
import type { Goal } from '../../shared/goals/goals';
import { goalTitle } from '../../shared/goals/goalTexts';
import { classNames } from '../kit/styles/classNames';
import styles from './GoalWarnings.module.css';
import { cardFigures, notCounted } from './progressTexts';

type GoalWarningsProps = {
  warnings: readonly GoalProgress[];
  /** Its place stays free for a while, so that the list below stays where it is. */
  isDeleted: (goal: Goal) => boolean;
  today: string;
};

/** The goals that fall behind. */
export function GoalWarnings({ warnings, isDeleted, today }: GoalWarningsProps) {
  // Without warnings there is no box at all. This also keeps the `every` below from seeing an
  // empty list, for which it would be true.
  if (warnings.length === 0) return null;
  // Used at two levels: the box is marked only when all its goals are deleted, otherwise just the
  // lines of those that are.
  const deleted = (are: boolean) => (are ? styles.deleted : undefined);
  // The figures and the note on what isn't counted are joined with ". ", and an empty one is
  // dropped first so that no stray full stop is left.
  return (
    <div role="status" className={classNames(styles.warnings, deleted(warnings.every(({ goal }) => isDeleted(goal))))}>
      <TriangleAlert aria-hidden />
      <div>
        {warnings.map((progress) => (
          <p key={progress.goal.id} className={deleted(isDeleted(progress.goal))}>
            <b>{goalTitle(progress.goal, today)}</b> {progress.status === 'broken' ? 'was breached' : 'is behind pace'}:{' '}
            {[cardFigures(progress), notCounted(progress)].filter(Boolean).join('. ')}
          </p>
        ))}
      </div>
    </div>
  );
}
