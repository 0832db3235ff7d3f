/*
 * Draws the settings for MFE and MAE: the Data folders, the source of the values, the post-exit
 * time cap and the recompute row. The state comes through useLoaded, and an action that changes it
 * goes through take, which puts the state the bridge answers in its place. Progress arrives
 * separately as pushed jobs, and the last of these is shown instead of the loaded job until the
 * next action clears it. The folder in use has a row to itself and is left out of the list of
 * other installs.
 */
import { FolderOpen } from 'lucide-react';
import { useEffect, useState } from 'react';
import { kestrune } from '../../../bridge/client';
import {
  type DataFolder,
  type ExcursionJob,
  type ExcursionState,
  MAX_POST_EXIT_CAP,
} from '../../../shared/trades/excursions';
import type { ExcursionSource } from '../../../shared/trades/trade';
import { useJournal } from '../../journal/journal';
import { useLoaded } from '../../kit/background/useLoaded';
import { Button } from '../../kit/buttons/Button';
import { IconButton } from '../../kit/buttons/IconButton';
import { LinkButton } from '../../kit/buttons/LinkButton';
import type { SegmentedOption } from '../../kit/choices/Segmented';
import { SettingRow } from '../../kit/rows/SettingRow';
import { SettingsCard } from '../../kit/rows/SettingsCard';
import { ChoiceRow } from '../rows/ChoiceRow';
import { CountField } from '../rows/CountField';
import { FolderList } from '../rows/FolderList';
import { FolderPath } from '../rows/FolderPath';
import { useLookAgain } from '../rows/useLookAgain';
import { WhenLoaded } from '../rows/WhenLoaded';
import { RecomputeRow } from './RecomputeRow';

const SOURCES: readonly SegmentedOption<ExcursionSource>[] = [
  { value: 'import', label: 'Trades list' },
  { value: 'price', label: 'Price data' },
];

/** Where Sierra Chart's price files are, and what is worked out from them. */
export function PriceDataCard() {
  const { reloadJournal } = useJournal();
  const excursions = useLoaded(kestrune.getExcursionState, []);
  // The last job the bridge pushed. Null means that none has come since the last action, and then
  // the job within the loaded state is shown.
  const [pushed, setPushed] = useState<ExcursionJob | null>(null);
  // The arrow returns what onExcursionJob returns, and React calls that as the cleanup when the
  // card goes away. With braces around the body and no return, the listener would outlive the
  // card.
  useEffect(() => kestrune.onExcursionJob(setPushed), []);

  // One folder without price files is enough to make this true. It is false before the state has
  // loaded and when the list of folders is empty.
  useLookAgain(excursions.value?.folders.some(({ hasPrices }) => !hasPrices) ?? false, excursions.reload);

  // Runs an action and shows the state it answers. The pushed job is cleared only once the answer
  // is in: that state carries a job of its own, which an older pushed one would hide at `pushed ??
  // job`. When ask rejects, both stay as they were and the rejection goes on to the caller.
  const take = async (ask: () => Promise<ExcursionState>) => {
    excursions.setValue(await ask());
    setPushed(null);
  };

  // Nothing is drawn until the first load has ended. A failed load still gets the card, because
  // WhenLoaded inside it is handed the record with the failure.
  if (excursions.value === null && !excursions.failed) return null;
  return (
    <SettingsCard title="MFE / MAE">
      <WhenLoaded record={excursions}>
        {({ settings, folder, folders, job, postExit }) => (
          <>
            <SettingRow
              label="Sierra Chart Data folder"
              help={
                <>
                  {folder !== null && <FolderPath>{folder}</FolderPath>}
                  <DataFolderProblem folder={folders.find(({ path }) => path === folder)} />
                  Price files (.scid) Kestrune reads for MFE and MAE.
                </>
              }
              more="Kestrune only reads them; it never changes them."
            >
              {settings.dataFolder !== null && (
                <LinkButton onClick={() => take(kestrune.useDefaultDataFolder)}>Use default</LinkButton>
              )}
              <Button onClick={() => take(kestrune.chooseDataFolder)}>Change…</Button>
              {folder !== null && (
                <IconButton
                  icon={FolderOpen}
                  label="Open the Data folder"
                  title="Open in File Explorer"
                  onClick={() => kestrune.openDataFolder()}
                />
              )}
            </SettingRow>
            <SettingRow
              label="Other Sierra Chart installs"
              help="More Data folders, if you run more than one Sierra Chart."
              more="Each install has its own Data folder, e.g. C:\SierraChart2\Data. Kestrune reads price data from all of them, and the Kestrune Fillwire study's trades and screenshots from each one's Kestrune folder."
              below={
                <FolderList
                  folders={folders.filter(({ path }) => path !== folder)}
                  onOpen={(path) => kestrune.openDataFolder(path)}
                  onRemove={(path) => take(() => kestrune.removeDataFolder(path))}
                />
              }
            >
              <Button onClick={() => take(kestrune.addDataFolder)}>Add Data folder…</Button>
            </SettingRow>
            <ChoiceRow
              label="MFE / MAE from"
              help="Use the Trades list values or work them out from price data."
              more="Trades list: the values Sierra Chart exported. Price data: worked out from every price between entry and exit. Trades that have only one of the two use that one."
              options={SOURCES}
              value={settings.source}
              onChange={async (source) => {
                // The journal is reloaded only after the new source has been answered; the other
                // way round it could be read while the old source still holds. When the change
                // fails, the reload is not reached.
                await take(() => kestrune.setExcursionSource(source));
                reloadJournal();
              }}
            />
            <SettingRow
              label="Post-exit tracking"
              help="How long to follow price after you exit."
              more="After each exit, how much further price went your way beyond your average exit. Tracking stops when price reaches your original stop, after this many minutes, or at the trading day's end, whichever comes first. 0: no time limit. Press Recompute after changing it."
            >
              <CountField
                label="Post-exit time cap in minutes"
                min={0}
                max={MAX_POST_EXIT_CAP}
                stored={postExit.capMinutes}
                onSave={(capMinutes) => take(() => kestrune.setPostExitSettings({ capMinutes }))}
              />
              min
            </SettingRow>
            <RecomputeRow job={pushed ?? job} canMeasure={folder !== null} />
          </>
        )}
      </WhenLoaded>
    </SettingsCard>
  );
}

/**
 * Draws nothing for a folder with price files, and otherwise tells a folder that lacks them from
 * one that isn't there. An undefined folder counts as not found, which happens when no folder is
 * in use or when its path matches no entry in the list.
 */
function DataFolderProblem({ folder }: { folder?: DataFolder }) {
  if (folder?.hasPrices) return null;
  return (
    <span className="error">
      {folder?.found ? 'No Sierra Chart price files here.' : 'Not found.'} Choose the Data folder inside your Sierra
      Chart folder.
      <br />
    </span>
  );
}
