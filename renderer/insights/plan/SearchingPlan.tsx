/*
 * Fills the report's card with one of two texts: a waiting line while the search runs, or an alert
 * once `hasFailed` is set. It keeps no state and offers no retry button, so the caller decides
 * which applies.
 */
import { Waiting } from '../../kit/messages/EmptyState';
import styles from './RulesReport.module.css';

/** Holds the place of the report until there is a plan to report. */
export function SearchingPlan({ hasFailed }: { hasFailed: boolean }) {
  return (
    <section aria-label="Rules report" className={`part ${styles.report}`}>
      <header>
        <h2>Rules report</h2>
      </header>
      <div className="card">
        {hasFailed ? (
          <p role="alert" className={`error ${styles.without}`}>
            The search for a plan stopped with an error. Open the page again to try once more.
          </p>
        ) : (
          <Waiting className={styles.late}>Looking for a plan…</Waiting>
        )}
      </div>
    </section>
  );
}
