/*
 * Draws the Risk card from two sources. The R mode has its own hook, while the other settings form
 * a record that is read and written through the bridge. The journal's reload is handed to that
 * record's hook, and WhenLoaded draws the remaining rows once there is a value.
 */
import { kestrune } from '../../../bridge/client';
import { useJournal } from '../../journal/journal';
import { useRMode } from '../../journal/resultUnit';
import { settingsRecord } from '../../kit/preferences/settingsRecord';
import { useSettingsRecord } from '../../kit/preferences/useSettingsRecord';
import { SettingsCard } from '../../kit/rows/SettingsCard';
import { ChoiceRow } from '../rows/ChoiceRow';
import { WhenLoaded } from '../rows/WhenLoaded';
import { RiskDefaults } from './RiskDefaults';
import { R_MODES } from './riskTexts';

/**
 * Made once outside the component, so that each render hands the hook the same record object.
 */
const riskRecord = settingsRecord(kestrune.getRiskSettings, kestrune.setRiskSettings);

export function RiskCard() {
  const { reloadJournal } = useJournal();
  const [rMode, setRMode] = useRMode();
  const risk = useSettingsRecord(riskRecord, reloadJournal);
  // Holds back the R-value row too, though that row doesn't use the record.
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
