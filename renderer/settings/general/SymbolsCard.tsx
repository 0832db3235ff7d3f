/*
 * Draws the switch that counts micro contracts under their full-size market. The choice is loaded
 * and stored over the bridge through a settings record, and the journal's reload is given to that
 * record as its callback, because the choice affects the symbols used in filters and charts.
 */
import { kestrune } from '../../../bridge/client';
import { useJournal } from '../../journal/journal';
import { settingsRecord } from '../../kit/preferences/settingsRecord';
import { useSettingsRecord } from '../../kit/preferences/useSettingsRecord';
import { SettingsCard } from '../../kit/rows/SettingsCard';
import { SwitchRow } from '../rows/SwitchRow';
import { WhenLoaded } from '../rows/WhenLoaded';
import styles from './SymbolsCard.module.css';

/**
 * Made once for the module, so renders of the card share one record and don't build a new one each
 * time.
 */
const symbolsRecord = settingsRecord(kestrune.getSymbolGrouping, kestrune.setSymbolGrouping);

export function SymbolsCard() {
  const { reloadJournal } = useJournal();
  const grouping = useSettingsRecord(symbolsRecord, reloadJournal);
  // Has to stay below the hooks, which React expects on each render. While the setting is awaited
  // the card is absent, note included.
  if (grouping.isWaiting) return null;
  return (
    <SettingsCard title="Symbols">
      <WhenLoaded record={grouping}>
        {({ groupMicros }) => (
          <SwitchRow
            label="Count micros as their full-size market"
            help="MNQ counts as NQ, MES as ES, and so on."
            more="In the symbol filter (and so in everything it filters, PDF reports included), the Dashboard's symbol charts, and the symbols of Insights, the Simulator and Reports' “What worked”. The trades table and trade detail still show the contract you traded."
            checked={groupMicros}
            onChange={(on) => grouping.set({ groupMicros: on })}
          />
        )}
      </WhenLoaded>
      <p className={styles.note}>
        A micro traded from a full-size chart (e.g. MNQ on an NQ chart) can be listed by Sierra Chart as the full size.
        Kestrune spots it from its P&L and saves it as the micro; trade detail notes it.
      </p>
    </SettingsCard>
  );
}
