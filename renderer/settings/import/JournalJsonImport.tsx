/*
 * Previews the import of another journal's file and then runs it. The summary made for the chosen
 * file is the starting state; choosing a screenshots folder fetches a new summary, and the preview
 * follows it. PreviewedImport is handed the preview, the call that does the import and the words
 * for its result, which are built from what was really done and not from the preview's counts.
 */
import { useState } from 'react';
import { kestrune } from '../../../bridge/client';
import { inBinText } from '../../../shared/settings/autoImport';
import type { JournalJsonSummary } from '../../../shared/settings/media';
import { plural, tradeCount } from '../../../shared/values/format';
import type { WhyHidden } from '../../journal/filter/whyHidden';
import { Button } from '../../kit/buttons/Button';
import styles from './JournalJsonImport.module.css';
import { filledWords, journalJsonLines } from './journalJsonLines';
import { ImportLines, PreviewedImport } from './PreviewedImport';

type JournalJsonImportProps = { summary: JournalJsonSummary; whyHidden: WhyHidden; onClose: () => void };

/** Brings in another journal's export, with the screenshots that it lists. */
export function JournalJsonImport({ summary: chosen, whyHidden, onClose }: JournalJsonImportProps) {
  // The prop is only the starting value, because a folder chosen later replaces the whole summary
  // and with it every count below.
  const [summary, setSummary] = useState(chosen);
  const { filePath, folder, newTrades, stops, targets, shots, strategyCodes } = summary;

  // Asks for a folder for this same file. A null answer changes nothing, so an earlier folder and
  // its counts stay.
  const chooseFolder = async () => {
    const next = await kestrune.chooseJournalShotFolder(filePath);
    if (next !== null) setSummary(next);
  };

  // There is work as soon as one count is above zero or a field can be filled in: no new trades
  // but three screenshots is enough. Strategies saved only as codes don't count, since they are
  // left out. The import gets the folder from the current summary, which may still be null; the
  // file's trades can come in without screenshots.
  return (
    <PreviewedImport
      title="Import from another journal"
      doneTitle="Journal imported"
      source={`${summary.fileName} · ${tradeCount(summary.trades)}`}
      path={filePath}
      preview={(importing) => (
        <>
          <ImportLines>
            {journalJsonLines(summary).map((line) => (
              <li key={line}>{line}</li>
            ))}
            {strategyCodes > 0 && (
              <li className="muted">
                {plural(strategyCodes, 'trade has', 'trades have')} strategies saved only as codes (no names); those are
                left out.
              </li>
            )}
          </ImportLines>
          <section aria-label="Screenshots" className={styles.shots}>
            <p>
              {shotsText(summary)}
              {folder !== null && <span title={folder}>{folder}</span>}
            </p>
            <Button disabled={importing} onClick={chooseFolder}>
              {folder === null ? 'Choose folder…' : 'Change folder…'}
            </Button>
          </section>
        </>
      )}
      hasWork={newTrades + stops + targets + shots > 0 || filledWords(summary).length > 0}
      runningText="Importing…"
      run={() => kestrune.importJournalJson(filePath, folder)}
      failedText="Couldn't import the file. Check it and the screenshots folder are still there and try again."
      outcome={(done) => (
        <>
          <li>
            Added {tradeCount(done.added)}. {done.inBin > 0 && inBinText(done.inBin)} {whyHidden(done.addedIds)}
          </li>
          {done.stops + done.targets > 0 && (
            <li>
              Filled in {plural(done.stops, 'stop')} and {plural(done.targets, 'target')} on trades already here.
            </li>
          )}
          {filledWords(done).length > 0 && <li>Filled in on trades already here: {filledWords(done).join(', ')}.</li>}
          <li>
            Attached {plural(done.shots, 'screenshot')} to {tradeCount(done.shotTrades)}. The originals are still in
            their folder.
          </li>
        </>
      )}
      onClose={onClose}
    />
  );
}

/**
 * With a folder, both sentences end in a colon because the caller puts the path after them. The
 * number is then that of the screenshots to attach, which can be lower than the number listed.
 */
function shotsText({ folder, shots, listedShots }: JournalJsonSummary): string {
  if (folder !== null) {
    return shots > 0 ? `${plural(shots, 'screenshot')} will be attached from:` : 'No new screenshots found in:';
  }
  // No folder yet: five listed screenshots give a request to choose one, and none listed gives a
  // plain statement.
  return listedShots > 0
    ? `The file lists ${plural(listedShots, 'screenshot')}. Choose the folder they're in to attach them.`
    : 'The file lists no screenshots.';
}
