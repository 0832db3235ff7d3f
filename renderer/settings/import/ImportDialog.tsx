/*
 * Reports the end of an import that the trader started, in a dialog with either the failure's
 * message or the counts from the summary. The outcome's status decides title, style and content
 * together. The dialog waits until useFreeHands allows it, and the caller keeps the outcome and
 * closes it through onClose.
 */
import type { ImportSummary } from '../../../shared/settings/autoImport';
import { formatNumber } from '../../../shared/values/format';
import type { WhyHidden } from '../../journal/filter/whyHidden';
import { Button } from '../../kit/buttons/Button';
import { Dialog } from '../../kit/dialogs/Dialog';
import styles from './ImportDialog.module.css';
import { ImportWarnings } from './ImportWarnings';
import { useFreeHands } from './useFreeHands';
import type { TradesListOutcome } from './useTradesListImport';

type ImportDialogProps = { outcome: TradesListOutcome; whyHidden: WhyHidden; onClose: () => void };

/** What an import that the trader started did. */
export function ImportDialog({ outcome, whyHidden, onClose }: ImportDialogProps) {
  // Also narrows the type: the message can be read only on a failed outcome, and the summary only
  // on the other kind.
  const failed = outcome.status === 'failed';
  const mayOpen = useFreeHands(true);
  if (!mayOpen) return null;
  return (
    <Dialog
      title={failed ? 'Import failed' : 'Import complete'}
      className={failed ? styles.failed : styles.complete}
      onClose={onClose}
      answers={
        <Button kind="primary" onClick={onClose}>
          Done
        </Button>
      }
    >
      {failed ? (
        <p className={styles.note}>{outcome.message}</p>
      ) : (
        <ImportSummaryView summary={outcome.summary} whyHidden={whyHidden} />
      )}
    </Dialog>
  );
}

/**
 * Added and duplicate trades are shown even at zero, and the other counts only above it. With 12
 * added, 3 duplicates and the rest zero, the list has two rows. Those in Deleted are part of the
 * added ones, so the rows don't sum up to the trades in the file.
 */
function ImportSummaryView({ summary, whyHidden }: { summary: ImportSummary; whyHidden: WhyHidden }) {
  const { fileName, added, inBin, addedIds, duplicates, blocked, reimported, openPositionsSkipped, warnings } = summary;
  // An empty answer leaves the paragraph out; otherwise it tells why added trades may not be in
  // view.
  const hidden = whyHidden(addedIds);
  return (
    <>
      <p className={styles.note}>{fileName}</p>
      <dl className="facts">
        <Count label="New trades added" count={added} />
        {inBin > 0 && <Count label="Of these in Deleted, with their account" count={inBin} />}
        <Count label="Already in your journal" count={duplicates} />
        {blocked > 0 && <Count label="Deleted earlier, not imported again" count={blocked} />}
        {reimported > 0 && <Count label="Deleted earlier, imported again as new" count={reimported} />}
        {openPositionsSkipped > 0 && <Count label="Open positions skipped" count={openPositionsSkipped} />}
      </dl>
      {hidden && <p className={styles.note}>{hidden}</p>}
      {openPositionsSkipped > 0 && (
        <p className={styles.note}>
          Open positions were still running when the file was exported. Import again after they close.
        </p>
      )}
      <ImportWarnings warnings={warnings} />
    </>
  );
}

/**
 * The div keeps a label and its number together as one group, which HTML allows directly inside a
 * dl.
 */
function Count({ label, count }: { label: string; count: number }) {
  return (
    <div>
      <dt>{label}</dt>
      <dd>{formatNumber(count)}</dd>
    </div>
  );
}
