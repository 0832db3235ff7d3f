/*
 * Sets how a trade's detail opens and how MFE and MAE are shown, and puts the table's columns back
 * in their usual order. The usual order isn't fixed: it is worked out from the tag groups and the
 * trades, then compared with the trader's own to decide whether there is anything to reset.
 */
import { useMemo } from 'react';
import { valueNamesOf } from '../../../shared/trades/tradeValues';
import { DETAIL_LAYOUTS, useDetailLayout } from '../../journal/detailLayout';
import { useJournal } from '../../journal/journal';
import { Button } from '../../kit/buttons/Button';
import { EXCURSION_FORMATS } from '../../kit/display/displayPrefs';
import { useDisplayPrefs } from '../../kit/display/useDisplayPrefs';
import { SettingRow } from '../../kit/rows/SettingRow';
import { SettingsCard } from '../../kit/rows/SettingsCard';
import { useColumnLayout } from '../../trades/columns/columnLayout';
import { isDefaultOrder } from '../../trades/columns/columnOrder';
import { tradeColumnIds } from '../../trades/columns/tradeColumns';
import { ChoiceRow } from '../rows/ChoiceRow';
import type { SectionProps } from '../sectionProps';

export function TradesTableCard({ allTrades }: SectionProps) {
  const { tagGroups } = useJournal();
  const [layout, setLayout] = useDetailLayout();
  // Only excursion is changed here, but the write spreads the other display fields so they are
  // kept.
  const [display, setDisplay] = useDisplayPrefs();
  const { order, setOrder } = useColumnLayout('trades');
  // Both the tag groups and the value names found in the trades decide the columns. The memo
  // spares a pass over all trades on renders where neither changed, and an empty list stands in
  // while there are no trades to read.
  const usualOrder = useMemo(() => tradeColumnIds(tagGroups, valueNamesOf(allTrades ?? [])), [tagGroups, allTrades]);
  // Reset stores an empty list, not a copy of usualOrder, so no column ids are pinned and the
  // usual order can go on changing with tags and trades.
  const isDefault = isDefaultOrder(order, usualOrder);

  return (
    <SettingsCard title="Trades table">
      <ChoiceRow
        label="Trade detail layout"
        help="How a trade opens when you click it."
        more="You can also switch with the icon in the trade's header."
        options={DETAIL_LAYOUTS}
        value={layout}
        onChange={setLayout}
      />
      <ChoiceRow
        label="MFE / MAE format"
        help="How the best and worst open result show in trade detail."
        more="Trades without a risk show dollars."
        options={EXCURSION_FORMATS}
        value={display.excursion}
        onChange={(excursion) => setDisplay({ ...display, excursion })}
      />
      <SettingRow
        label="Column order"
        help="Drag column headers in the Trades table to rearrange them."
        more="Reset puts them back in the original order."
      >
        <Button
          disabled={isDefault}
          title={isDefault ? 'The columns are in their default order' : undefined}
          onClick={() => setOrder([])}
        >
          Reset column order
        </Button>
      </SettingRow>
    </SettingsCard>
  );
}
