import { isRMode, type RMode } from '../../../shared/trades/risk';
import { R_MODES } from '../../journal/rModes';
import { SettingsCard } from '../../kit/controls/SettingsCard';
import { usePersistentState } from '../../kit/preferences';
import { ChoiceRow } from '../rows/ChoiceRow';
import type { SectionProps } from '../sectionProps';
import { RiskDefaults } from './RiskDefaults';

export function RiskCard({ onJournalChanged }: Pick<SectionProps, 'onJournalChanged'>) {
  const [rMode, setRMode] = usePersistentState<RMode>('ui.rMode', 'net', isRMode);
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
      <RiskDefaults onChanged={onJournalChanged} />
    </SettingsCard>
  );
}
