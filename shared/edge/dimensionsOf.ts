import type { SessionTime } from '../time/sessionTimes';
import type { TagGroup } from '../trades/tags';
import type { StoredTrade } from '../trades/trade';
import { valueNamesOf } from '../trades/tradeValues';
import type { Dimension } from './dimension';
import { tagDimensions } from './tagDimensions';
import { timeDimensions } from './timeDimensions';
import { valueDimensions } from './valueDimensions';

/** Every dimension under which at least one of the trades has a key: tag lists, custom values, then time and trade. */
export function dimensionsOf(
  trades: readonly StoredTrade[],
  tagGroups: readonly TagGroup[],
  sessions: readonly SessionTime[],
): Dimension[] {
  return [
    ...tagDimensions(tagGroups),
    ...valueDimensions(trades, valueNamesOf(trades)),
    ...timeDimensions(trades, sessions),
  ].filter(({ keysOf }) => trades.some((trade) => keysOf(trade).length > 0));
}
