/*
 * Lists groups with their average and number of trades, each with a tick box to take only those
 * and a button to skip them. Whether a group is chosen is read from the settings, and both
 * controls report to the same onToggle, naming their list. A click is first seen by the list
 * itself, which stops the second half of a double click before it reaches a control.
 */
import { Ban } from 'lucide-react';
import type { MouseEvent } from 'react';
import type { EdgeGroup } from '../../../shared/edge/edgeGroups';
import type { SimulatorSettings } from '../../../shared/simulator/settings/simulatorSettings';
import { formatCurrency, formatNumber } from '../../../shared/values/format';
import { pnlClass } from '../../journal/pnlClass';
import { IconButton } from '../../kit/buttons/IconButton';
import { TickBox } from '../../kit/choices/TickBox';
import { classNames } from '../../kit/styles/classNames';
import type { ToggleGroup } from './GroupChips';
import styles from './Groups.module.css';

type GroupListProps = { groups: readonly EdgeGroup[]; settings: SimulatorSettings; onToggle: ToggleGroup };

export function GroupList({ groups, settings: { keep, skip }, onToggle }: GroupListProps) {
  return (
    <ul className={styles.list} onClickCapture={ignoreSecondHalf}>
      {groups.map(({ dimension, key, average, trades }) => {
        // A dimension without choices may have no entry in the list, which counts as not chosen.
        const isSkipped = skip[dimension]?.includes(key) ?? false;
        return (
          <li key={`${dimension} ${key}`} className={classNames(isSkipped && styles.skipped)}>
            <label title={key}>
              <TickBox
                checked={keep[dimension]?.includes(key) ?? false}
                onChange={() => onToggle('keep', dimension, key)}
              />
              <span>{key}</span>
            </label>
            <span className="small muted">
              <span className={classNames('number', pnlClass(average ?? 0))}>{formatCurrency(average ?? 0)}</span> ·{' '}
              {formatNumber(trades.length)}
            </span>
            <IconButton
              small
              icon={Ban}
              label={`Skip ${key}`}
              title={isSkipped ? 'Take these again' : 'Skip these trades'}
              aria-pressed={isSkipped}
              onClick={() => onToggle('skip', dimension, key)}
            />
          </li>
        );
      })}
    </ul>
  );
}

/** A double click chooses a group: its second click would take that back. */
function ignoreSecondHalf(event: MouseEvent): void {
  // The browser counts clicks in detail: 1 for a single click, 2 for the second of a double click,
  // 0 from the keyboard. Stopping the event keeps it from the buttons, and preventing its default
  // keeps a label from changing its box.
  if (event.detail < 2) return;
  event.preventDefault();
  event.stopPropagation();
}
