import { kestrune } from '../../../bridge/client';
import { isRMode, type RMode } from '../../../shared/trades/risk';
import { R_MODES } from '../../journal/rModes';
import { usePersistentState } from '../../kit/preferences/preferences';
import { settingsRecord } from '../../kit/preferences/settingsRecord';
import { useSettingsRecord } from '../../kit/preferences/useSettingsRecord';
import { SettingsCard } from '../../kit/rows/SettingsCard';
import { ChoiceRow } from '../rows/ChoiceRow';
import { WhenLoaded } from '../rows/WhenLoaded';
import type { SectionProps } from '../sectionProps';
import { RiskDefaults } from './RiskDefaults';

const riskRecord = settingsRecord(kestrune.getRiskSettings, kestrune.setRiskSettings);

export function RiskCard({ onJournalChanged }: Pick<SectionProps, 'onJournalChanged'>) {
  const [rMode, setRMode] = usePersistentState<RMode>('ui.rMode', 'net', isRMode);
  const risk = useSettingsRecord(riskRecord, onJournalChanged);
  if (risk.isWaiting) return null;
  return (
    <SettingsCard title="Risk">
      <ChoiceRow
        label="R-value"
        help="Whether R counts commissions."
        more="Net R includes commissions (net P&L ÷ risk). Gross R leaves them out (gross P&L ÷ risk)."
        options={R_MODES}
        value={rMode}
        onChange={setRMode}
      />
      <WhenLoaded record={risk}>{(settings) => <RiskDefaults risk={settings} set={risk.set} />}</WhenLoaded>
    </SettingsCard>
  );
}
