/*
 * Renders one goal as a list item with its title, status, rule, progress bar and figures. The
 * figures come ready measured in `progress`, and the wording comes from the goal and progress text
 * helpers. The card keeps no state: featuring, editing and deleting go out through callbacks, and
 * a deleted goal is still drawn in full, with a class that marks it.
 */
import { Pencil, Trash2 } from 'lucide-react';
import type { GoalProgress } from '../../shared/goals/goalStatus';
import { goalTitle, ruleText } from '../../shared/goals/goalTexts';
import { pnlClass } from '../journal/pnlClass';
import { IconButton } from '../kit/buttons/IconButton';
import { onePress } from '../kit/buttons/onePress';
import { ProgressBar, type ProgressBarProps } from '../kit/messages/ProgressBar';
import { classNames } from '../kit/styles/classNames';
import styles from './GoalCard.module.css';
import { isSigned, mainFigure, notCounted, sideNote } from './progressTexts';
import { StatusBadge } from './StatusBadge';

type GoalCardProps = {
  progress: GoalProgress;
  /**
   * The day for which the title and the note beside the figure are worded.
   */
  today: string;
  /** Only its place is left. */
  isDeleted: boolean;
  /** It is shown in full beside the list. */
  featured: boolean;
  /** Left out for goals that can't be shown in full. */
  onFeature?: () => void;
  onEdit: () => void;
  onDelete: () => void;
};

/** A goal in the list of all goals. */
export function GoalCard(props: GoalCardProps) {
  const { progress, today, isDeleted, featured, onFeature, onEdit, onDelete } = props;
  // `fraction` is a share of one: 0.456 fills the bar to 46 percent. `current` can be missing, and
  // then counts as 0 wherever its sign matters.
  const { goal, fraction, current } = progress;
  const { type } = goal;
  const title = goalTitle(goal, today);
  // Empty when there is nothing to say, and then the last paragraph is left out.
  const leftOut = notCounted(progress);
  // `featured || undefined` leaves `aria-current` out for the other cards instead of writing it as
  // false. Without `onFeature` the title is plain text, so the card offers no button that would do
  // nothing.
  return (
    <li aria-current={featured || undefined} className={classNames(styles.goal, isDeleted && styles.deleted)}>
      <p>
        {onFeature ? (
          <button
            type="button"
            className={styles.feature}
            title={featured ? undefined : 'Show this goal at the top'}
            onClick={onFeature}
          >
            <b>{title}</b>
          </button>
        ) : (
          <b>{title}</b>
        )}
        <StatusBadge progress={progress} />
      </p>
      <p className="small muted">
        {ruleText(goal)}
        <span className={styles.tools}>
          <IconButton icon={Pencil} title="Edit goal" label={`Edit goal ${title}`} onClick={onEdit} />
          <IconButton icon={Trash2} title="Delete goal" label={`Delete goal ${title}`} onClick={onePress(onDelete)} />
        </span>
      </p>
      <ProgressBar percent={Math.round(fraction * 100)} label={title} tone={barTone(progress)} />
      <p>
        <span className={classNames('number', isSigned(type) && pnlClass(current ?? 0))}>{mainFigure(progress)}</span>
        <span className="small muted">{sideNote(progress, today)}</span>
      </p>
      {leftOut && <p className="small muted">{leftOut}</p>}
    </li>
  );
}

/**
 * The order of the checks decides, the worst first. A goal with a signed figure of -50 that is
 * also at risk gets 'fall', not 'warn'. One that is reached gets 'gain' before its status is
 * looked at for a risk.
 */
function barTone({ goal, status, current, reached }: GoalProgress): ProgressBarProps['tone'] {
  if (status === 'broken' || (isSigned(goal.type) && (current ?? 0) < 0)) return 'fall';
  if (reached) return 'gain';
  // Undefined leaves the bar its default tone, as for a goal on track that isn't reached yet.
  return status === 'atRisk' ? 'warn' : undefined;
}
