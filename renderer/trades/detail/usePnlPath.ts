import { kestrune } from '../../../bridge/client';
import type { PnlPathResult } from '../../../shared/trades/excursions';
import type { StoredTrade } from '../../../shared/trades/trade';
import { useLoaded } from '../../kit/background/useLoaded';
import { pathKey } from './pnlPathView';

export type HeldPath = {
  /** The last answer, of whichever trade: it holds the chart's place until the next one. */
  held: PnlPathResult | null;
  /** Whether it is the shown trade's. */
  isCurrent: boolean;
};

/** Asks for the trade's path whenever something that it is made of has changed, or new prices have come. */
export function usePnlPath(trade: StoredTrade): HeldPath {
  const key = pathKey(trade);
  const figures = JSON.stringify([trade.priceExcursion, trade.postExit]);
  const { value } = useLoaded(async () => ({ key, result: await kestrune.getTradePnlPath(trade.id) }), [key, figures]);
  return { held: value?.result ?? null, isCurrent: value?.key === key };
}
