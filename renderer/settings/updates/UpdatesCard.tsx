/*
 * Shows the current version, the state of updates and the changelog, with buttons that fit the
 * state. The buttons only ask the back end to act. What comes of it arrives through
 * useUpdateStatus, which changes both the help text and the buttons on offer.
 */
import { RefreshCw } from 'lucide-react';
import { kestrune } from '../../../bridge/client';
import { Button } from '../../kit/buttons/Button';
import { Switch } from '../../kit/choices/Switch';
import { SettingRow } from '../../kit/rows/SettingRow';
import { SettingsCard } from '../../kit/rows/SettingsCard';
import { Changelog } from '../changelog/Changelog';
import { useAppVersion } from '../help/SupportActions';
import { statusText } from './statusText';
import { useAutoCheck } from './updatePreferences';
import { useUpdateStatus } from './useUpdateStatus';

/**
 * States in which Check now is disabled: a check or download is under way, or updates are not
 * supported. In the others, ready and error included, it can be pressed.
 */
const NO_CHECK_WHILE = ['checking', 'downloading', 'unsupported'];

export function UpdatesCard() {
  const status = useUpdateStatus();
  const version = useAppVersion();
  // The same preference that useAutoUpdateCheck reads to decide whether its schedule runs.
  const [isAutomatic, setAutomatic] = useAutoCheck();
  // An error that still names a version keeps Update on offer for another try; an error without
  // one leaves only Check now.
  const canDownload = status.state === 'available' || (status.state === 'error' && status.version !== undefined);

  return (
    <>
      <SettingsCard title="Updates">
        <SettingRow label="Current version" help={version === '' ? '…' : `You have version ${version}.`}>
          {null}
        </SettingRow>
        <SettingRow label="Check for updates" help={statusText(status)}>
          {canDownload && (
            <Button kind="primary" onClick={() => kestrune.downloadUpdate()}>
              Update
            </Button>
          )}
          {status.state === 'ready' && (
            <Button kind="primary" busy={status.installing} onClick={() => kestrune.installUpdate()}>
              Restart and update
            </Button>
          )}
          <Button
            icon={RefreshCw}
            disabled={NO_CHECK_WHILE.includes(status.state)}
            onClick={() => kestrune.checkForUpdates()}
          >
            Check now
          </Button>
        </SettingRow>
        <SettingRow
          label="Check automatically"
          help="When the journal opens, every hour, and when you come back to it. A new version shows above the page menu."
        >
          <Switch label="Check automatically" checked={isAutomatic} onChange={setAutomatic} />
        </SettingRow>
      </SettingsCard>
      <SettingsCard title="Changelog">
        <Changelog />
      </SettingsCard>
    </>
  );
}
