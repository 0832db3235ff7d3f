/*
 * Shows the button that starts measuring and, below it, the text and progress of the job handed
 * in. A click only sends the request over the bridge; the running state and the counts come back
 * through the job prop.
 */
import { kestrune } from '../../../bridge/client';
import type { ExcursionJob } from '../../../shared/trades/excursions';
import { Button } from '../../kit/buttons/Button';
import { ProgressBar } from '../../kit/messages/ProgressBar';
import { SettingRow } from '../../kit/rows/SettingRow';
import { jobText } from './jobText';
import styles from './RecomputeRow.module.css';

type RecomputeRowProps = { job: ExcursionJob; canMeasure: boolean };

/** Measures every trade anew and shows how far that has come. */
export function RecomputeRow({ job, canMeasure }: RecomputeRowProps) {
  // An empty text, as for an idle job with a total of 0, leaves out the whole part below. The bar
  // divides by at least 1, so a job that starts with 0 of 0 shows 0 percent and not NaN; 3 of 12
  // gives 25.
  const text = jobText(job);
  return (
    <SettingRow
      label="Recompute from price data"
      help="MFE / MAE and post-exit, for every trade in your journal. New imports and edited trades are done on their own."
      below={
        text && (
          <div className={styles.job}>
            <p role="status">{text}</p>
            {job.running && <ProgressBar percent={(job.done / Math.max(1, job.total)) * 100} />}
          </div>
        )
      }
    >
      <Button
        busy={job.running}
        disabled={!canMeasure}
        title={canMeasure ? undefined : 'Choose the Sierra Chart Data folder first'}
        onClick={() => kestrune.recomputeExcursions()}
      >
        {job.running ? 'Working…' : 'Recompute'}
      </Button>
    </SettingRow>
  );
}
