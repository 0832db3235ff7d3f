/*
 * Asks the trader about files that the folder watch has found, and sends the answer back through
 * the bridge. The pending list comes from one request at the start and from pushes after it; this
 * component never shortens the list itself. Ticks are kept apart from the list, by path, and both
 * are combined on each render into the files to import.
 */
import { useEffect, useState } from 'react';
import { kestrune } from '../../../bridge/client';
import { countPendingTrades, MAX_ANSWERED_PATHS, type PendingImport } from '../../../shared/settings/autoImport';
import { formatTimestamp, plural, tradeCount } from '../../../shared/values/format';
import { toggledInSet } from '../../../shared/values/toggled';
import { inBatches } from '../../kit/background/inBatches';
import { Button } from '../../kit/buttons/Button';
import { TickBox } from '../../kit/choices/TickBox';
import { Dialog } from '../../kit/dialogs/Dialog';
import styles from './AutoImportConfirm.module.css';
import { useFreeHands } from './useFreeHands';

/** Asks which of the saved Trades lists that the folder watch has found are to be imported. */
export function AutoImportConfirm() {
  const [pending, setPending] = useState<PendingImport[]>([]);
  // Holds the exceptions, not the choice, so a file that a push adds while the dialog is open
  // starts out ticked.
  const [unticked, setUnticked] = useState<ReadonlySet<string>>(new Set());
  const [busy, setBusy] = useState(false);

  useEffect(() => {
    let pushed = false;
    const stop = kestrune.onPendingImports((files) => {
      pushed = true;
      setPending(files);
    });
    // The answer may arrive after a push that is newer.
    void kestrune.getPendingImports().then((files) => {
      if (!pushed) setPending(files);
    });
    return stop;
  }, []);

  // The hook has to run on every render, so it stands before the early return.
  const mayAsk = useFreeHands(pending.length > 0);

  if (!mayAsk) return null;
  const chosen = pending.filter(({ path }) => !unticked.has(path));

  // Skip passes an empty list, yet every pending path is still sent as asked. With three files and
  // one unticked, the first list of the call has two paths and the second all three, which tells a
  // refused file from one that was never shown.
  const answer = async (files: PendingImport[]) => {
    setBusy(true);
    const wanted = new Set(files.map(pathOf));
    try {
      // Goes through the list as it was at the click, so a file pushed in meanwhile isn't answered
      // unseen. The paths are split up to keep to the limit on paths in one answer.
      await inBatches(pending.map(pathOf), MAX_ANSWERED_PATHS, (asked) =>
        kestrune.answerPendingImports(
          asked.filter((path) => wanted.has(path)),
          asked,
        ),
      );
      // Reached only when all batches went through; after a failure the ticks stay as they were,
      // and the buttons still come back.
      setUnticked(new Set());
    } finally {
      setBusy(false);
    }
  };

  return (
    <Dialog
      title="New Trades lists found"
      answers={
        <>
          <Button disabled={busy} onClick={() => answer([])}>
            Skip
          </Button>
          <Button kind="primary" disabled={busy || chosen.length === 0} onClick={() => answer(chosen)}>
            Import selected ({tradeCount(countPendingTrades(chosen))})
          </Button>
        </>
      }
    >
      <p className="muted">
        Tick the files to import. Trades already in your journal are skipped.
        {pending.some(({ simsLeftOut }) => simsLeftOut > 0) &&
          ' Simulated trades that equal deleted ones stay out: see Settings → Deleted.'}
      </p>
      <ul className={styles.files}>
        {pending.map(({ path, fileName, modifiedAt, newTrades, simsLeftOut }) => (
          <li key={path}>
            <label title={path}>
              <TickBox checked={!unticked.has(path)} onChange={() => setUnticked(toggledInSet(unticked, path))} />
              <span>
                {fileName}
                <small>
                  {plural(newTrades, 'new trade')}
                  {simsLeftOut > 0 && ` · ${plural(simsLeftOut, 'simulated one stays', 'simulated ones stay')} out`} ·
                  saved {formatTimestamp(modifiedAt)}
                </small>
              </span>
            </label>
          </li>
        ))}
      </ul>
    </Dialog>
  );
}

function pathOf({ path }: PendingImport): string {
  return path;
}
