/*
 * Gathers the setup guides, a rerun of the first-run setup and the support actions in one card.
 * Its only state is whether the guides are open.
 */
import { BookOpen, Sparkles } from 'lucide-react';
import { useState } from 'react';
import { Button } from '../../kit/buttons/Button';
import { SettingRow } from '../../kit/rows/SettingRow';
import { SettingsCard } from '../../kit/rows/SettingsCard';
import { runSetupAgain } from '../runSetup';
import { HelpDialog } from './HelpDialog';
import { SupportActions } from './SupportActions';

export function HelpCard() {
  const [reading, setReading] = useState(false);
  // The dialog is mounted only while reading is true, so each opening starts it afresh with the
  // page named here, and closing it takes it out of the tree.
  return (
    <SettingsCard title="Help & support">
      <SettingRow label="Setup guides" help="Importing from Sierra Chart, auto-import, R, backups, and PDF reports.">
        <Button icon={BookOpen} onClick={() => setReading(true)}>
          Open guides
        </Button>
      </SettingRow>
      <SettingRow
        label="First-run setup"
        help="Time zone and trading day, commissions, import and auto-import, step by step."
      >
        <Button icon={Sparkles} onClick={runSetupAgain}>
          Run setup again
        </Button>
      </SettingRow>
      <SupportActions />
      {reading && <HelpDialog page="sierra-import" onClose={() => setReading(false)} />}
    </SettingsCard>
  );
}
