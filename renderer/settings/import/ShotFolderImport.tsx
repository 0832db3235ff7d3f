/*
 * Fills PreviewedImport with the words and the call for bringing in a folder of screenshots. The
 * summary arrives already counted, so the preview only turns its numbers into lines. Nothing is
 * copied until the dialog calls run, which sends the same folder over the bridge. The closing line
 * is worded from that call's answer and not from the summary, so its counts needn't match the
 * preview's.
 */
import { kestrune } from '../../../bridge/client';
import type { FolderShotSummary } from '../../../shared/settings/media';
import { formatNumber, plural, tradeCount } from '../../../shared/values/format';
import { ImportLines, PreviewedImport } from './PreviewedImport';

type ShotFolderImportProps = { summary: FolderShotSummary; onClose: () => void };

/** Attaches a folder of automatic screenshots to the trades that their names tell of. */
export function ShotFolderImport({ summary, onClose }: ShotFolderImportProps) {
  // toImport counts screenshots and copies counts the files they become: 3 screenshots with 5
  // copies add the note in brackets, 3 with 3 leave it out. The first line shows even at 0, when
  // hasWork is false and keeps Import disabled.
  const { folder, toImport, copies, trades, noTrade, already, unreadable } = summary;
  // The preview takes no notice of the importing flag it is handed, so its lines stay the same
  // while the copying runs.
  return (
    <PreviewedImport
      title="Import screenshots"
      doneTitle="Screenshots imported"
      source={folder}
      path={folder}
      preview={() => (
        <ImportLines>
          <li>
            {plural(toImport, 'screenshot')} will be added to {tradeCount(trades)}
            {copies > toImport && (
              <span className="muted">
                {' '}
                ({formatNumber(copies)} copies: some go to copied trades in several accounts)
              </span>
            )}
            .
          </li>
          {noTrade > 0 && (
            <li>
              {plural(noTrade, 'screenshot has', 'screenshots have')} no trade in your journal yet. Import those trades
              from Sierra Chart first (Data → Import Trades list), then run this again: only what's new is added.
            </li>
          )}
          {already > 0 && <li>{plural(already, 'was', 'were')} imported before and stay as they are.</li>}
          {unreadable > 0 && (
            <li>
              {plural(unreadable, "file doesn't", "files don't")} follow the screenshot name pattern and are left out.
            </li>
          )}
          <li className="muted">Copies go into Kestrune's screenshots folder, so they're in your backups.</li>
        </ImportLines>
      )}
      hasWork={toImport > 0}
      runningText="Copying…"
      run={() => kestrune.importShotFolder(folder)}
      failedText="Couldn't import the screenshots. Check the folder is still there and try again."
      outcome={(done) => (
        <li>
          Added {plural(done.added, 'screenshot')} to {tradeCount(done.trades)}. The originals are still in the folder.
        </li>
      )}
      onClose={onClose}
    />
  );
}
