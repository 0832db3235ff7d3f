/*
 * Shows and changes the settings of the automatic import. The state is loaded through the bridge
 * and loaded again on a timer; each control sends its change and puts the state that comes back
 * into the same record. The card is drawn from that record alone, so a switch moves when the
 * answer is in, not at the click.
 */
import { FolderOpen } from 'lucide-react';
import { useEffect } from 'react';
import { kestrune } from '../../../bridge/client';
import type { AutoImportState } from '../../../shared/settings/autoImport';
import { useLoaded } from '../../kit/background/useLoaded';
import { Button } from '../../kit/buttons/Button';
import { IconButton } from '../../kit/buttons/IconButton';
import { SettingRow } from '../../kit/rows/SettingRow';
import { SettingsCard } from '../../kit/rows/SettingsCard';
import { FolderList } from '../rows/FolderList';
import { FolderPath } from '../rows/FolderPath';
import { SwitchRow } from '../rows/SwitchRow';
import { WhenLoaded } from '../rows/WhenLoaded';
import { lastImportText } from './lastImportText';

/**
 * Milliseconds between two loads. A result that no push announces can therefore take about this
 * long to appear on the card.
 */
const REFRESH_MS = 2000;

/** Steers the watch for Trades lists that Sierra Chart saves. */
export function ImportCard() {
  const watch = useLoaded(kestrune.getAutoImport, []);
  // Taken out of the record so that the effect below can depend on reload itself and not on the
  // whole record.
  const { reload, setValue } = watch;
  // The page is told of news alone, not of a list that still can't be read.
  useEffect(() => {
    // The timer runs only while the card is mounted. If reload changes, the old timer is cleared
    // before the new one starts, so two never run side by side.
    const timer = setInterval(reload, REFRESH_MS);
    return () => clearInterval(timer);
  }, [reload]);

  // The common end of every change: a switch, a folder chosen, added or removed. The new state
  // shows at once, without waiting for the next load. A null answer carries no state, so the card
  // keeps what it has.
  const take = async (answer: Promise<AutoImportState | null>) => {
    const state = await answer;
    if (state !== null) setValue(state);
  };

  // Until the first load has ended there is no card at all. A failed load does draw it, so that
  // WhenLoaded can deal with the failure.
  if (watch.value === null && !watch.failed) return null;
  // Without a main folder, the buttons to add and to open one are left out. Opening the main
  // folder passes no path, while the extra folders pass their own. The last result is shown only
  // while the automatic import is on.
  return (
    <SettingsCard title="Import">
      <WhenLoaded record={watch}>
        {({ settings: { enabled, confirm, folder, extraFolders }, last }) => (
          <>
            <SwitchRow
              label="Import new Trades lists automatically"
              help="Imports each new or changed Trades list in the folder below."
              more="Export your Sierra Chart Trades lists into the folder below, under any file name; Kestrune imports each new or changed one within a few seconds. Trades already in your journal are skipped."
              checked={enabled}
              onChange={(on) => take(kestrune.setAutoImportEnabled(on))}
            />
            <SwitchRow
              label="Ask before importing"
              help="Show the files found, with tick boxes, before importing."
              more="Off: import them straight away."
              checked={confirm}
              onChange={(on) => take(kestrune.setAutoImportConfirm(on))}
            />
            <SettingRow
              label="Folders watched"
              help={
                folder === null ? (
                  'None yet: click Choose folder…, or import a Trades list once.'
                ) : (
                  <FolderPath>{folder}</FolderPath>
                )
              }
              below={
                <>
                  <FolderList
                    folders={extraFolders.map((path) => ({ path }))}
                    onOpen={(path) => kestrune.showAutoImportFolder(path)}
                    onRemove={(path) => take(kestrune.removeAutoImportFolder(path))}
                  />
                  {enabled && last && <p className={last.ok ? 'small muted' : 'small error'}>{lastImportText(last)}</p>}
                </>
              }
            >
              <Button
                title="Choose the folder Sierra Chart exports Trades lists to"
                onClick={() => take(kestrune.chooseAutoImportFolder())}
              >
                Choose folder…
              </Button>
              {folder !== null && (
                <>
                  <Button
                    title="Watch another folder too, e.g. another Sierra Chart install's"
                    onClick={() => take(kestrune.addAutoImportFolder())}
                  >
                    Add folder…
                  </Button>
                  <IconButton
                    icon={FolderOpen}
                    label="Open the folder in File Explorer"
                    onClick={() => kestrune.showAutoImportFolder()}
                  />
                </>
              )}
            </SettingRow>
          </>
        )}
      </WhenLoaded>
    </SettingsCard>
  );
}
