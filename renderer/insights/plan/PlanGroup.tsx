import type { ReactNode } from 'react';
import type { EdgeGroup } from '../../../shared/edge/edgeGroups';
import { tradeCount } from '../../../shared/values/format';
import { pnlClass } from '../../journal/pnlClass';
import { classNames } from '../../kit/styles/classNames';
import { ChoiceButton } from './ChoiceButton';
import styles from './PlanGroup.module.css';
import type { PlanChoices } from './usePlanChoices';

type PlanGroupProps = {
  group: EdgeGroup;
  choices: PlanChoices;
  why?: string;
  /** Only the room of a reason that no longer holds is left, so that the groups below stay where they are. */
  isWhyTrue?: boolean;
  format: (result: number) => string;
  onOpen: () => void;
  /** Stands at the end of its figures. */
  action?: ReactNode;
};

/** A group of the plan with its choice. */
export function PlanGroup({ group, choices, why, isWhyTrue, format, onOpen, action }: PlanGroupProps) {
  const { key, dimensionTitle, trades, average } = group;
  return (
    <li className={styles.group}>
      <p>
        <span>
          {key} <span className="muted">({dimensionTitle.toLowerCase()})</span>
        </span>
        <ChoiceButton group={key} state={choices.stateOf(group)} onCycle={() => choices.cycle(group)} />
      </p>
      {(trades.length > 0 || action) && (
        <div className={styles.note}>
          {trades.length > 0 && (
            <button type="button" title="Open its trades" onClick={onOpen}>
              <span className={pnlClass(average ?? 0)}>{format(average ?? 0)}</span> a trade over{' '}
              {tradeCount(trades.length)}
            </button>
          )}
          {action}
        </div>
      )}
      {why && <p className={classNames(styles.note, !isWhyTrue && styles.outdated)}>{why}</p>}
    </li>
  );
}
