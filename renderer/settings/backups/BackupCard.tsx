/*
 * Draws the backup settings, the button that makes a backup and the list from which one is
 * restored. The state comes from `backupRecord`, and single settings are merged into it by `set`.
 * Making and restoring run through `backupWork`, whose current step decides which buttons can be
 * pressed; what they answer is handed to `backups.take`. While the backup folder isn't found, the
 * card is set to look for it again.
 */
import { FolderOpen } from 'lucide-react';
import { kestrune } from '../../../bridge/client';
import { type BackupSettings, MAX_BACKUPS_KEPT } from '../../../shared/settings/backup';
import { Button } from '../../kit/buttons/Button';
import { IconButton } from '../../kit/buttons/IconButton';
import { LinkButton } from '../../kit/buttons/LinkButton';
import { settingsRecord } from '../../kit/preferences/settingsRecord';
import { useSettingsRecord } from '../../kit/preferences/useSettingsRecord';
import { SettingRow } from '../../kit/rows/SettingRow';
import { SettingsCard } from '../../kit/rows/SettingsCard';
import { CardMessage } from '../rows/CardLine';
import { CountField } from '../rows/CountField';
import { FolderPath } from '../rows/FolderPath';
import { useLongWork } from '../rows/longWork';
import { SwitchRow } from '../rows/SwitchRow';
import { useLookAgain } from '../rows/useLookAgain';
import { WhenLoaded } from '../rows/WhenLoaded';
import { BackupList } from './BackupList';
import { lastBackupText, shownProblem } from './backupTexts';
import { backUpNow, backupWork, RESTARTING, restoreBackup } from './backupWork';

/**
 * Made once, outside the component, so that it isn't built anew at each drawing. It loads the
 * whole state but saves only the `settings` in it; the list of backups and the folder's path are
 * never written back.
 */
const backupRecord = settingsRecord(kestrune.getBackupState, ({ settings }) => kestrune.setBackupSettings(settings));

/** Makes backups of the journal and brings one of them back. */
export function BackupCard() {
  const backups = useSettingsRecord(backupRecord);
  // `backupWork` lives in its own module, not in this component, so it outlasts a card that is
  // taken off the page.
  const { work, message } = useLongWork(backupWork);
  // Changes the given fields and keeps the others: `set({ keep: 5 })` leaves the folder and the
  // daily switch as they are.
  const set = (fields: Partial<BackupSettings>) =>
    backups.change((now) => ({ ...now, settings: { ...now.settings, ...fields } }));

  const chooseFolder = async () => {
    const folder = await kestrune.chooseBackupFolder();
    // Null means that no folder was chosen and must stop here: passed on, it would switch back to
    // the default folder, which is what a null `folder` stands for in the settings.
    if (folder !== null) await set({ folder });
  };

  // Compared with `false` on purpose: before the state has loaded the value is undefined, and that
  // is no missing folder.
  useLookAgain(backups.value?.found === false, backups.reload);

  // Has to stay below the hooks, as React needs the same hooks in the same order at every drawing.
  if (backups.isWaiting) return null;
  return (
    <SettingsCard title="Backup">
      <WhenLoaded record={backups}>
        {(state) => {
          // Two folders are in play: `settings.folder` is the trader's choice, null for the
          // default, and `state.folder` is the path that is shown. When the folder isn't found,
          // the time of the last backup is left out, and the list is drawn only if there is a last
          // restore to tell of.
          const { settings, found } = state;
          // One line for both sources of trouble: the state as loaded and the message that the
          // last work left. The button below shows as busy during a backup or a restore, but is
          // disabled and keeps its usual text while the app restarts.
          const problem = shownProblem(state, message);
          return (
            <>
              <SettingRow
                label="Back up now"
                help={
                  <>Copies your journal and screenshots into a dated folder. {found && lastBackupText(state.backups)}</>
                }
              >
                <Button
                  kind="primary"
                  busy={work === 'backup' || work === 'restore'}
                  disabled={work === 'restarting'}
                  onClick={async () => backups.take(await backUpNow())}
                >
                  {work === null || work === 'restarting' ? 'Back up now' : 'Working…'}
                </Button>
              </SettingRow>
              <SwitchRow
                label="Back up daily"
                help="Once a day while Kestrune is open."
                checked={settings.autoDaily}
                onChange={(autoDaily) => set({ autoDaily })}
              />
              <SettingRow
                label="Backup folder"
                help={
                  <>
                    <FolderPath>{state.folder}</FolderPath>
                    Best on another drive or a synced folder, so a backup survives if this PC fails.
                  </>
                }
              >
                {/* First, since it goes when it is pressed: the others stay in their place at the right edge. */}
                {settings.folder !== null && <LinkButton onClick={() => set({ folder: null })}>Use default</LinkButton>}
                <Button onClick={chooseFolder}>Change…</Button>
                <IconButton
                  icon={FolderOpen}
                  label="Open the backup folder"
                  title="Open in File Explorer"
                  onClick={() => kestrune.openBackupFolder()}
                />
              </SettingRow>
              <SettingRow label="Keep" help="Older backups are removed when a new one is made.">
                <CountField
                  label="Backups to keep"
                  max={MAX_BACKUPS_KEPT}
                  stored={settings.keep}
                  onSave={(keep) => set({ keep })}
                />
                {settings.keep === 1 ? 'backup' : 'backups'}
              </SettingRow>
              {problem && <CardMessage failed>{problem}</CardMessage>}
              {work === 'restarting' && <CardMessage>{RESTARTING}</CardMessage>}
              {(found || state.lastRestore) && (
                <BackupList
                  state={state}
                  busy={work !== null}
                  onRestore={async (name) => backups.take(await restoreBackup(name))}
                />
              )}
            </>
          );
        }}
      </WhenLoaded>
    </SettingsCard>
  );
}
