/*
 * Draws the setup's question about watching a folder for new Trades lists. It keeps no state: the
 * settings and the switch position come in as props, and both answers go back through callbacks.
 * While the folder is null there is nothing to watch, so a hint takes the place of the switch and
 * only the link to choose a folder remains.
 */
import { FolderSync } from 'lucide-react';
import type { AutoImportSettings } from '../../../shared/settings/autoImport';
import { LinkButton } from '../../kit/buttons/LinkButton';
import { Switch } from '../../kit/choices/Switch';
import styles from './AutoImportStep.module.css';
import { Step } from './Step';

type AutoImportStepProps = {
  settings: AutoImportSettings;
  /**
   * Separate from `settings.enabled`, because useSetup holds it as a pending choice until the step
   * is left forwards.
   */
  watch: boolean;
  onWatchChange: (watch: boolean) => void;
  onChooseFolder: () => void;
};

export function AutoImportStep({ settings, watch, onWatchChange, onChooseFolder }: AutoImportStepProps) {
  const { folder, confirm } = settings;
  return (
    <Step
      name="autoImport"
      icon={<FolderSync aria-hidden />}
      lead={`Kestrune can watch the folder where you save Trades lists and bring in new trades by itself${
        confirm ? ', asking first' : ''
      }.`}
    >
      {folder === null ? (
        <p className="muted">Choose the folder you save Trades lists in. You can also do this later in Settings.</p>
      ) : (
        <label className={styles.watch}>
          <span>
            Watch this folder
            <small title={folder}>{folder}</small>
          </span>
          <Switch label="Watch this folder" checked={watch} onChange={onWatchChange} />
        </label>
      )}
      <LinkButton onClick={onChooseFolder}>{folder === null ? 'Choose folder…' : 'Choose another folder…'}</LinkButton>
    </Step>
  );
}
