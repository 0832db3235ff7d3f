import type { EdgeGroup } from '../../../shared/edge/edgeGroups';
import { CHOICE_LABEL, type Choice } from '../../../shared/edge/plan/choices';
import { choiceTitle, fewWeeksText } from '../../../shared/edge/plan/groupTexts';
import { classNames } from '../../kit/styles/classNames';
import styles from './ChoiceButton.module.css';

type ChoiceButtonProps = {
  /** The group's name. */
  group: string;
  state: Choice;
  onCycle: () => void;
  /** The group has trades from fewer weeks than it needs. */
  fewWeeks?: EdgeGroup['fewWeeks'];
};

/** Whether the plan focuses on a group, avoids it or neither; a press moves on to the next. */
export function ChoiceButton({ group, state, onCycle, fewWeeks }: ChoiceButtonProps) {
  if (fewWeeks && state === 'neutral') {
    const { label, title } = fewWeeksText(fewWeeks);
    return (
      <span className={classNames(styles.choice, styles.few)} title={title}>
        {label}
      </span>
    );
  }
  return (
    <button
      type="button"
      className={classNames(styles.choice, styles[state])}
      title={choiceTitle(state)}
      aria-description={`${group}: ${choiceTitle(state)}`}
      onClick={onCycle}
    >
      {CHOICE_LABEL[state]}
    </button>
  );
}
