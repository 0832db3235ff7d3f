import { TriangleAlert } from 'lucide-react';
import type { GoalProgress } from '../../shared/goals/goalStatus';
import { goalTitle } from '../../shared/goals/goalTexts';
import styles from './GoalWarnings.module.css';
import { cardFigures, notCounted } from './progressTexts';

/** The goals that fall behind. */
export function GoalWarnings({ warnings, today }: { warnings: readonly GoalProgress[]; today: string }) {
  if (warnings.length === 0) return null;
  return (
    <div role="status" className={styles.warnings}>
      <TriangleAlert aria-hidden />
      <div>
        {warnings.map((progress) => (
          <p key={progress.goal.id}>
            <b>{goalTitle(progress.goal, today)}</b> {progress.status === 'broken' ? 'was breached' : 'is behind pace'}:{' '}
            {[cardFigures(progress), notCounted(progress)].filter(Boolean).join('. ')}
          </p>
        ))}
      </div>
    </div>
  );
}
