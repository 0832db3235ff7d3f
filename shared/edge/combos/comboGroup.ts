import { sumsOf } from '../../stats/resultFigures';
import type { ValueFunction } from '../../stats/valueFunction';
import type { StoredTrade } from '../../trades/trade';
import { comboName } from '../combineDimensions';
import { type Dimension, KEY_SEPARATOR } from '../dimension';
import { type EdgeGroup, groupFigures } from '../edgeGroups';
import { fewWeeksOf, reliabilityOf } from '../reliability';
import { comboScore } from './comboScore';

/** What the figures of a combination are worked out with. */
export type ComboSetting = {
  value: ValueFunction;
  minTrades: number;
  /** The win rate from which a combination's own is to stand out. */
  usual: number;
};

/** The trades that have a key of each dimension, in figures; its score tells how far its win rate is from the usual. */
export function comboGroup(
  parts: readonly Dimension[],
  keys: readonly string[],
  trades: StoredTrade[],
  { value, minTrades, usual }: ComboSetting,
): EdgeGroup {
  const { id, title } = comboName(parts);
  const sums = sumsOf(trades, value);
  const { win, loss } = sums.counts;
  return {
    dimension: id,
    dimensionTitle: title,
    key: keys.join(KEY_SEPARATOR),
    trades,
    ...groupFigures(sums),
    score: comboScore(win, win + loss, usual),
    ...reliabilityOf(trades, minTrades, parts),
    fewWeeks: fewWeeksOf(trades, parts),
  };
}
