/*
 * Shows one figure of the simulation above the same figure as traded, as an entry of a definition
 * list. It compares nothing itself: the caller says what is better or worse. The handlers decide
 * what can be pressed: without onPoint the label is plain text, without onTrades there is no
 * button for the trades.
 */
import { List } from 'lucide-react';
import type { ReactNode } from 'react';
import { IconButton } from '../../kit/buttons/IconButton';
import { classNames } from '../../kit/styles/classNames';
import styles from './ResultFigures.module.css';

type CompareFigureProps = {
  label: string;
  simulated: ReactNode;
  asTraded: ReactNode;
  /**
   * A class name for the simulated value; the one as traded stays plain.
   */
  tone?: string;
  /** The simulated figure beats the one as traded, or falls behind it. */
  better?: boolean;
  /**
   * Separate from better, so that a figure with neither shows no arrow.
   */
  worse?: boolean;
  /** Marks the figure on the equity curve. */
  onPoint?: () => void;
  /**
   * Also sets the button's pressed state and its title.
   */
  isPointed?: boolean;
  onTrades?: () => void;
};

export function CompareFigure(props: CompareFigureProps) {
  const { label, simulated, asTraded, tone, better, worse, onPoint, isPointed = false, onTrades } = props;
  return (
    <div className={classNames(isPointed && styles.pointed)}>
      <dt>
        {onPoint ? (
          <button
            type="button"
            aria-pressed={isPointed}
            title={isPointed ? 'Stop pointing it out' : 'Point it out on the equity curve'}
            onClick={onPoint}
          >
            {label}
          </button>
        ) : (
          label
        )}
        {onTrades && (
          <IconButton small icon={List} label={`${label}: its trades`} title="Open its trades" onClick={onTrades} />
        )}
      </dt>
      <dd className={tone}>{simulated}</dd>
      <dd>
        {better && <span className="gain">▲ </span>}
        {worse && <span className="fall">▼ </span>}
        As traded {asTraded}
      </dd>
    </div>
  );
}
