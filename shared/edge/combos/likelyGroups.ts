import type { StoredTrade } from '../../trades/trade';
import type { Dimension } from '../dimension';
import type { EdgeGroup } from '../edgeGroups';
import { type ComboSetting, comboGroup } from './comboGroup';
import type { ComboTable } from './comboTable';
import type { FoundCombo } from './likelyCombos';

/** What the search found, with its trades and figures; from the lists that the search's table was made of. */
export function likelyGroups(
  found: readonly FoundCombo[],
  { keys }: Pick<ComboTable, 'keys'>,
  trades: readonly StoredTrade[],
  dimensions: readonly Dimension[],
  setting: ComboSetting,
): EdgeGroup[] {
  return found.map((combo) => {
    const parts = combo.keys.flatMap((number) => keys[number] ?? []);
    return comboGroup(
      parts.flatMap(({ dimension }) => dimensions[dimension] ?? []),
      parts.map(({ key }) => key),
      combo.trades.flatMap((place) => trades[place] ?? []),
      setting,
    );
  });
}
