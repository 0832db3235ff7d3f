/*
 * Renders one month figure as a term with its value and an optional note, for a definition list
 * around it. The presence of onHiddenChange switches the row to arranging: the toggle appears and
 * the value is plain text, so a press on it cannot open a day.
 */
import { pnlClass } from '../journal/pnlClass';
import { PaneToggle } from '../kit/grid/PaneToggle';
import { classNames } from '../kit/styles/classNames';
import styles from './MonthStats.module.css';
import type { MonthFigure } from './monthFigures';

type MonthFigureRowProps = {
  figure: MonthFigure;
  onOpenDay: (day: string) => void;
  hidden: boolean;
  /** Given while the page is being arranged. */
  onHiddenChange?: (hidden: boolean) => void;
};

export function MonthFigureRow({ figure, onOpenDay, hidden, onHiddenChange }: MonthFigureRowProps) {
  // An absent tone adds no class to the value, while a tone of 0 still goes through pnlClass,
  // because the test is for undefined and not for a falsy number.
  const { label, value, tone, note, day } = figure;
  return (
    <div className={classNames(hidden && styles.hidden)}>
      <dt>
        {onHiddenChange && <PaneToggle label={label} hidden={hidden} onChange={onHiddenChange} />}
        {label}
      </dt>
      <dd className={classNames('number', tone !== undefined && pnlClass(tone))}>
        {day && !onHiddenChange ? (
          <button type="button" title="Show this day's trades" onClick={() => onOpenDay(day)}>
            {value}
          </button>
        ) : (
          value
        )}
      </dd>
      {note && (
        <dd className={classNames('small muted', styles.note)}>
          {note.map(({ text, tone: own }) => (
            <span key={text} className={own === undefined ? undefined : pnlClass(own)}>
              {text}
            </span>
          ))}
        </dd>
      )}
    </div>
  );
}
