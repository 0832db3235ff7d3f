/*
 * Shows the deleted screenshots with their image, owner and caption, to be restored or removed for
 * good. The loaded list and the two actions go into useBin, whose result drives the shared card.
 * Both actions send ids in batches no larger than MAX_SCREENSHOT_IDS.
 */
import { kestrune } from '../../../bridge/client';
import { type DeletedScreenshot, MAX_SCREENSHOT_IDS } from '../../../shared/trades/screenshots';
import { formatDateTime, formatNumber } from '../../../shared/values/format';
import { longDate } from '../../journal/dateLabels';
import { useJournal } from '../../journal/journal';
import { ScreenshotImage } from '../../journal/screenshots/ScreenshotImage';
import { inBatches } from '../../kit/background/inBatches';
import type { Loaded } from '../../kit/background/useLoaded';
import { CutText } from '../../kit/rows/CutText';
import { BinCard } from './BinCard';
import { BinHelp } from './BinHelp';
import { DeletedAt } from './DeletedAt';
import styles from './DeletedScreenshots.module.css';
import { idOf } from './idOf';
import { sideLabel } from './sideLabel';
import { useBin } from './useBin';

export function DeletedScreenshots({ list }: { list: Loaded<DeletedScreenshot[]> }) {
  const { reloadJournal } = useJournal();
  const bin = useBin(list, {
    async restore(screenshots) {
      await inBatches(screenshots.map(idOf), MAX_SCREENSHOT_IDS, kestrune.restoreScreenshots);
      // Trades and sessions in the journal own these screenshots, so it is read again once all
      // batches are through.
      reloadJournal();
      return null;
    },
    purge: (screenshots) => inBatches(screenshots.map(idOf), MAX_SCREENSHOT_IDS, kestrune.purgeScreenshots),
  });
  // An empty caption is replaced in the alt text by “Deleted screenshot”: the || also catches an
  // empty string, which ?? would let through.
  return (
    <BinCard
      title="Screenshots"
      bin={bin}
      question={purgeQuestion}
      empty="No deleted screenshots."
      keyOf={idOf}
      nameOf={({ owner }) => ownerLabel(owner)}
      rowClass={styles.row}
      row={({ fileName, caption, owner, deletedAt }) => (
        <>
          <ScreenshotImage fileName={fileName} alt={caption || 'Deleted screenshot'} loading="lazy" />
          <b>{ownerLabel(owner)}</b>
          <CutText>{caption}</CutText>
          <DeletedAt at={deletedAt} />
        </>
      )}
    >
      <BinHelp more="Removing one for good erases Kestrune's copy of the image from this PC (not to the Recycle Bin). Screenshots taken by the Sierra Chart study or pasted have no other copy; for an image you added from a file or imported, your original is left where it is.">
        Screenshots deleted from a trade or a session.
      </BinHelp>
    </BinCard>
  );
}

/**
 * An owner is either a session, known by its day, or a trade, known by symbol, side and entry
 * time. The early return narrows the type, so that the trade's fields can be read after it. The
 * label serves both the row and the screen reader's name for its buttons.
 */
function ownerLabel(owner: DeletedScreenshot['owner']): string {
  if (owner.kind === 'session') return `Session · ${longDate(owner.day)}`;
  return `${owner.symbol} ${sideLabel(owner.direction)} · ${formatDateTime(owner.entryTime)}`;
}

/**
 * Only the number of entries matters here, so the length is taken straight from the array.
 */
function purgeQuestion({ length }: readonly DeletedScreenshot[]): string {
  return length === 1
    ? "Remove this screenshot for good? Kestrune's copy of the image is erased from this PC. This can't be undone."
    : `Remove ${formatNumber(length)} screenshots for good? Kestrune's copy of each image is erased from this PC. This can't be undone.`;
}
