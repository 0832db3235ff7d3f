import type { SessionTime } from '../time/sessionTimes';
import type { TagGroup } from '../trades/tags';
import type { StoredTrade } from '../trades/trade';
import { valueNamesOf } from '../trades/tradeValues';
import type { InParts } from '../values/inParts';
import type { Dimension } from './dimension';
import { tagDimensions } from './tagDimensions';
import { timeDimensions } from './timeDimensions';
import { valueDimensions } from './valueDimensions';

/** Every dimension under which at least one of the trades has a key: tag lists, custom values, then time and trade. */
export function* dimensionsOf(
  trades: readonly StoredTrade[],
  tagGroups: readonly TagGroup[],
  sessions: readonly SessionTime[],
): InParts<Dimension[]> {
  const dimensions = tagDimensions(tagGroups);
  for (const name of valueNamesOf(trades)) {
    yield;
    dimensions.push(...valueDimensions(trades, [name]));
  }
  yield;
  dimensions.push(...timeDimensions(trades, sessions));

  // One trade after the other, under all that have no key yet: it takes longer to fetch a trade than to ask.
  const empty = new Set(dimensions);
  for (const [place, trade] of trades.entries()) {
    if (empty.size === 0) break;
    if (place % TRADES_A_PART === 0) yield;
    for (const dimension of empty) if (dimension.keysOf(trade).length > 0) empty.delete(dimension);
  }
  return dimensions.filter((dimension) => !empty.has(dimension));
}

/** Between two pauses. */
const TRADES_A_PART = 5000;
