/*
 * Draws one dot per step, marking the current and past ones.
 */
import styles from './StepDots.module.css';
import { STEPS } from './setupSteps';

/** How far the setup has come. */
export function StepDots({ place }: { place: number }) {
  // `place` counts from 0: place 2 reads "Step 3 of 6".
  return (
    <span role="img" aria-label={`Step ${place + 1} of ${STEPS.length}`} className={styles.dots}>
      {STEPS.map((step, index) => (
        <i key={step} data-now={index === place || undefined} data-past={index < place || undefined} />
      ))}
    </span>
  );
}
