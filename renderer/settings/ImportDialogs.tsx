/*
 * Shows what trade imports did and asks about those waiting for an answer. An import started by
 * hand ends in a dialog with its counts or its error. Files found by the folder watch arrive
 * through the bridge, are ticked or unticked in a second dialog and are answered together.
 * Automatic imports report through a notice that leaves by itself after a success. The components
 * that listen to the bridge return its stop function from their effects, so they stop listening
 * when they unmount.
 */
import { type RefObject, useEffect, useRef, useState } from 'react';
import { kestrune } from '../../bridge/client';
import type { AutoImportResult, ImportSummary, PendingImport } from '../../shared/settings/autoImport';
import { formatNumber, formatTimestamp, tradeCount } from '../../shared/values/format';
import { Button } from '../kit/controls/Button';
import { Dialog } from '../kit/controls/Dialog';
import { Notice } from '../kit/controls/Notice';
import { TickBox } from '../kit/controls/TickBox';
import styles from './ImportDialogs.module.css';

/**
 * How long the notice of a successful import stays, in milliseconds.
 */
const SHOW_MS = 6000;

/**
 * The status decides which other field exists, so it has to be checked before the summary or the
 * message is read.
 */
type ImportOutcome = { status: 'imported'; summary: ImportSummary } | { status: 'failed'; message: string };
type ImportDialogProps = { outcome: ImportOutcome; onClose: () => void };

/** What an import that the trader started did. */
export function ImportDialog({ outcome, onClose }: ImportDialogProps) {
  const failed = outcome.status === 'failed';
  // Passing a constant makes the focus move once, when the dialog mounts.
  const done = useFocusOnceOpen(true);
  return (
    <Dialog
      title={failed ? 'Import failed' : 'Import complete'}
      className={failed ? styles.failed : styles.complete}
      onClose={onClose}
      answers={
        <Button ref={done} kind="primary" onClick={onClose}>
          Done
        </Button>
      }
    >
      {failed ? <p className={styles.message}>{outcome.message}</p> : <ImportSummaryView summary={outcome.summary} />}
    </Dialog>
  );
}

/**
 * Added and duplicate trades are shown even at zero, so an import that brought nothing new still
 * explains itself. The rarer counts and the warnings appear when there are some.
 */
export function ImportSummaryView({ summary }: { summary: ImportSummary }) {
  const { fileName, added, duplicates, blocked, reimported, openPositionsSkipped, warnings } = summary;
  return (
    <>
      <p className={styles.file}>{fileName}</p>
      <dl className="facts">
        <Count label="New trades added" count={added} />
        <Count label="Already in your journal" count={duplicates} />
        {blocked > 0 && <Count label="Deleted earlier, not imported again" count={blocked} />}
        {reimported > 0 && <Count label="Deleted earlier, imported again as new" count={reimported} />}
        {openPositionsSkipped > 0 && <Count label="Open positions skipped" count={openPositionsSkipped} />}
      </dl>
      {openPositionsSkipped > 0 && (
        <p className={styles.note}>
          Open positions were still running when the file was exported. Import again after they close.
        </p>
      )}
      {warnings.length > 0 && (
        <div className={`warning ${styles.warnings}`}>
          <b>
            {formatNumber(warnings.length)} warning{warnings.length === 1 ? '' : 's'}
          </b>
          <ul>
            {warnings.map((warning) => (
              <li key={warning}>{warning}</li>
            ))}
          </ul>
        </div>
      )}
    </>
  );
}

function Count({ label, count }: { label: string; count: number }) {
  return (
    <div>
      <dt>{label}</dt>
      <dd>{formatNumber(count)}</dd>
    </div>
  );
}

/** Asks which of the saved Trades lists that the folder watch has found are to be imported. */
export function AutoImportConfirm() {
  const [pending, setPending] = useState<PendingImport[]>([]);
  // Holds the paths taken out rather than those chosen, so a file that arrives while the dialog is
  // open starts out ticked.
  const [unticked, setUnticked] = useState<ReadonlySet<string>>(new Set());
  const [busy, setBusy] = useState(false);

  // Has to stand above the early return, as hooks must run in the same order on each render. The
  // focus moves when the list goes from empty to filled, not when more files join it.
  const accept = useFocusOnceOpen(pending.length > 0);

  useEffect(() => {
    // Belongs to this one run of the effect: once a push has arrived, the slower first answer is
    // dropped instead of putting an older list back.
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

  if (pending.length === 0) return null;
  // Worked out from the current list on each render, so a path left over among the unticked ones
  // has no effect on the total.
  const chosen = pending.filter(({ path }) => !unticked.has(path));
  const total = chosen.reduce((sum, { newTrades }) => sum + newTrades, 0);

  // The first list names the files to import, the second everything that was asked about, so
  // skipping sends an empty list beside the full one. The dialog doesn't empty its own list: it
  // goes away when the bridge pushes an empty one.
  const answer = async (files: PendingImport[]) => {
    setBusy(true);
    try {
      await kestrune.answerPendingImports(files.map(pathOf), pending.map(pathOf));
      // Reached after a successful answer; if the call fails, the ticks stay as they were and the
      // buttons work again.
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
          <Button ref={accept} kind="primary" disabled={busy || chosen.length === 0} onClick={() => answer(chosen)}>
            Import selected ({tradeCount(total)})
          </Button>
        </>
      }
    >
      <p className={styles.message}>Tick the files to import. Trades already in your journal are skipped.</p>
      <ul className={styles.files}>
        {pending.map(({ path, fileName, modifiedAt, newTrades }) => (
          <li key={path}>
            <label title={path}>
              <TickBox checked={!unticked.has(path)} onChange={() => setUnticked(toggled(unticked, path))} />
              <span>
                {fileName}
                <small>
                  {formatNumber(newTrades)} new {newTrades === 1 ? 'trade' : 'trades'} · saved{' '}
                  {formatTimestamp(modifiedAt)}
                </small>
              </span>
            </label>
          </li>
        ))}
      </ul>
    </Dialog>
  );
}

/** Tells of each automatic import as it happens; a failure stays until it is closed. */
export function AutoImportNotice({ onImported }: { onImported: () => void }) {
  // Holds one result, so a newer import replaces the notice of the one before.
  const [result, setResult] = useState<AutoImportResult | null>(null);

  // A new callback from the parent ends the subscription and starts another, so the parent should
  // keep its identity stable.
  useEffect(
    () =>
      kestrune.onAutoImport((next) => {
        setResult(next);
        // A failed import added nothing to reload, so the parent isn't told of it.
        if (next.ok) onImported();
      }),
    [onImported],
  );
  useEffect(() => {
    // Without a result, or after a failure, no timer starts.
    if (!result?.ok) return;
    const timer = setTimeout(() => setResult(null), SHOW_MS);
    // Stops the old timer when another result comes in; otherwise a notice shown 5 seconds after
    // the first would vanish 1 second later.
    return () => clearTimeout(timer);
  }, [result]);

  if (result === null) return null;
  return (
    <Notice ok={result.ok} onClose={() => setResult(null)}>
      {result.ok
        ? `${formatNumber(result.added)} new ${result.added === 1 ? 'trade' : 'trades'} imported from ${result.fileName}.`
        : result.message}
    </Notice>
  );
}

/**
 * For the button that ends a dialog's question. Its owner's effects run after the dialog's, which by then has noted
 * where the keyboard is to go back to.
 */
function useFocusOnceOpen(open: boolean): RefObject<HTMLButtonElement | null> {
  const button = useRef<HTMLButtonElement>(null);
  // Runs after the button has been rendered, so its element is there to take the focus. It runs
  // again when the flag changes, not on other renders.
  useEffect(() => {
    if (open) button.current?.focus();
  }, [open]);
  return button;
}

function toggled(paths: ReadonlySet<string>, path: string): ReadonlySet<string> {
  // Works on a copy, because React compares state by identity and would skip the render if the
  // same set came back changed.
  const next = new Set(paths);
  // Deleting tells whether the path was there: if it was, the file is ticked again; if not, it is
  // added and so unticked.
  if (!next.delete(path)) next.add(path);
  return next;
}

function pathOf({ path }: PendingImport): string {
  return path;
}
