/*
 * Renders the goals as an ordered list in which position is priority, and lets each one be
 * dragged, given a value, made strict or removed. It keeps no goals of its own: an edit builds a
 * new array, hands it to onChange, and shows once the parent passes the result back down. Drags,
 * edits and React keys all go by a goal's kind, so a kind may occur only once in the list.
 */
import { GripVertical, X } from 'lucide-react';
import { type EdgeGoal, GOAL_INFO, type GoalKind, type GoalUnit } from '../../../shared/simulator/goals/edgeGoals';
import { MAX_GOAL_DAYS } from '../../../shared/simulator/goals/findRules';
import { GOAL_HINT, SENSE_TEXT } from '../../../shared/simulator/goals/goalTexts';
import { IconButton } from '../../kit/buttons/IconButton';
import { TickLine } from '../../kit/choices/TickLine';
import { useReorder } from '../../kit/order/useReorder';
import { classNames } from '../../kit/styles/classNames';
import type { NumberRange } from '../fields/numberRange';
import { RangeInput } from '../fields/RangeInput';
import styles from './GoalsPart.module.css';

type GoalListProps = { goals: readonly EdgeGoal[]; onChange: (goals: EdgeGoal[]) => void };

export function GoalList({ goals, onChange }: GoalListProps) {
  // The drag reports kinds alone, so the goals are looked up again in the new order. A kind that
  // has no goal gives [], which flatMap drops, so undefined never enters the list.
  const reorder = (order: readonly string[]) =>
    onChange(order.flatMap((kind) => goals.find((goal) => goal.kind === kind) ?? []));
  const drag = useReorder(
    goals.map(({ kind }) => kind),
    reorder,
    'down',
  );
  // The goal is matched by kind and copied with its changes; the others are passed on as the same
  // objects.
  const change = (kind: GoalKind, changes: Partial<EdgeGoal>) =>
    onChange(goals.map((goal) => (goal.kind === kind ? { ...goal, ...changes } : goal)));

  return (
    <ol className={styles.goals} aria-label="Goals, most important first">
      {goals.map((goal) => {
        const { kind, strict } = goal;
        const { label, sense, unit } = GOAL_INFO[kind];
        return (
          <li
            key={kind}
            className={classNames(drag.isDragged(kind) && styles.dragged)}
            data-drop={drag.sideOf(kind) ?? undefined}
            {...drag.targetProps(kind)}
          >
            <IconButton
              small
              icon={GripVertical}
              label={`Move ${label}`}
              title="Drag to change its priority"
              {...drag.sourceProps(kind)}
            />
            <span title={GOAL_HINT[kind]}>{label}</span>
            <span className="muted">{SENSE_TEXT[sense]}</span>
            <GoalValue goal={goal} onChange={(value) => change(kind, { value })} />
            <TickLine
              checked={strict}
              disabled={unit === 'none'}
              title={
                unit === 'none'
                  ? 'Only a goal with a value can be strict'
                  : 'A hard limit: never pick rules that miss it'
              }
              aria-description={label}
              onChange={(next) => change(kind, { strict: next })}
            >
              Strict
            </TickLine>
            <IconButton
              small
              icon={X}
              label={`Remove ${label}`}
              title="Remove this goal"
              onClick={() => onChange(goals.filter((other) => other !== goal))}
            />
          </li>
        );
      })}
    </ol>
  );
}

/**
 * How a value is entered for each unit. 'none' has no entry, so code must rule it out before it
 * looks a unit up here.
 */
const VALUES: Record<Exclude<GoalUnit, 'none'>, { range: NumberRange; after?: string }> = {
  dollars: { range: { step: 50, money: true } },
  days: { range: { step: 1, cap: MAX_GOAL_DAYS }, after: 'days' },
  percent: { range: { step: 1 }, after: '%' },
  ratio: { range: { step: 0.1 } },
};

function GoalValue({ goal, onChange }: { goal: EdgeGoal; onChange: (value: number | null) => void }) {
  const { label, unit } = GOAL_INFO[goal.kind];
  // Must come before the lookup: it narrows unit to the keys that VALUES has. Such a goal takes no
  // value, which is also why its Strict tick is disabled.
  if (unit === 'none') return <span className="muted">objective</span>;
  const { range, after } = VALUES[unit];
  return (
    <span className="muted">
      <RangeInput label={`${label} value`} range={range} empty="Not set" value={goal.value} onChange={onChange} />
      {after}
    </span>
  );
}
