import { kestrune } from '../../../bridge/client';
import { SettingsCard } from '../../kit/controls/SettingsCard';
import { SwitchRow } from '../rows/SwitchRow';
import type { SectionProps } from '../sectionProps';
import { settingsRecord } from '../settingsRecord';
import { useSettingsRecord } from '../useSettingsRecord';
import styles from './SymbolsCard.module.css';

const symbolsRecord = settingsRecord(kestrune.getSymbolGrouping, kestrune.setSymbolGrouping);

export function SymbolsCard({ onJournalChanged }: Pick<SectionProps, 'onJournalChanged'>) {
  const { value: grouping, set } = useSettingsRecord(symbolsRecord, onJournalChanged);
  if (grouping === null) return null;
  return (
    <SettingsCard title="Symbols">
      <SwitchRow
        label="Count micros as their full-size market"
        help="MNQ counts as NQ, MES as ES, and so on."
        more="In the symbol filter (and so in everything it filters, PDF reports included) and the Dashboard's symbol charts. The trades table and trade detail still show the contract you traded."
        checked={grouping.groupMicros}
        onChange={(groupMicros) => set({ groupMicros })}
      />
      <p className={styles.note}>
        A micro traded from a full-size chart (e.g. MNQ on an NQ chart) can be listed by Sierra Chart as the full size.
        Kestrune spots it from its P&L and saves it as the micro; trade detail notes it.
      </p>
    </SettingsCard>
  );
}
