/*
 * Draws one of the two step buttons beside a pop-up; `direction` settles its words, arrow and
 * side. Without `onStep` it stays in place but disabled.
 */
import { ChevronLeft, ChevronRight } from 'lucide-react';
import { classNames } from '../styles/classNames';
import styles from './DayStep.module.css';

type DayStepProps = { direction: 'previous' | 'next'; onStep?: () => void; unit?: string };

/** The tall tab at a pop-up's side that leads to the previous or next item. */
export function DayStep({ direction, onStep, unit = 'day' }: DayStepProps) {
  const isNext = direction === 'next';
  // With 'next' and the usual unit this gives "Next day".
  const name = `${isNext ? 'Next' : 'Previous'} ${unit}`;
  const Icon = isNext ? ChevronRight : ChevronLeft;
  return (
    <button
      type="button"
      aria-label={name}
      title={`${name} (${isNext ? '→' : '←'})`}
      className={classNames(styles.step, styles[direction])}
      disabled={!onStep}
      onClick={(event) => {
        // Keeps the click from handlers on the elements around the button, such as a pop-up's
        // backdrop.
        event.stopPropagation();
        onStep?.();
      }}
    >
      <Icon size={20} aria-hidden />
    </button>
  );
}
