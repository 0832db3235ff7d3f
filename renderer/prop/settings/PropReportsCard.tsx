/*
 * Loads one setting over the bridge and shows it as a switch. A change is sent over the bridge
 * first, and the switch then takes the value that comes back, so it does not move ahead of the
 * answer.
 */
import { kestrune } from '../../../bridge/client';
import { useLoaded } from '../../kit/background/useLoaded';
import { Switch } from '../../kit/choices/Switch';
import { SettingRow } from '../../kit/rows/SettingRow';
import { SettingsCard } from '../../kit/rows/SettingsCard';

/**
 * Shared by the row and its switch, so both carry the same words.
 */
const LABEL = 'Keep reports of deleted prop accounts';

/** Whether a prop account leaves its report behind when it is deleted. */
export function PropReportsCard() {
  const { value: keeps, setValue } = useLoaded(kestrune.getKeepPropReports, []);
  // Until the setting is loaded there is no card, rather than a switch in a guessed position.
  if (keeps === null) return null;
  return (
    <SettingsCard title="Prop firm accounts">
      <SettingRow
        label={LABEL}
        help="A deleted prop account stays on Reports → Prop accounts, with its fees."
        more="Its rules and results are kept even after the account and its trades are removed for good, so your prop firm costs and payouts still add up. Remove a kept report from its card. Restoring the account brings its live report back."
      >
        <Switch label={LABEL} checked={keeps} onChange={(keep) => kestrune.setKeepPropReports(keep).then(setValue)} />
      </SettingRow>
    </SettingsCard>
  );
}
