import { useEffect, useState } from 'react';
import { kestrune } from '../../../bridge/client';
import type { PnlPathResult } from '../../../shared/trades/excursions';
import type { StoredTrade } from '../../../shared/trades/trade';
import { pathKey } from './pnlPathView';

type HeldPath = {
  /** The last answer, of whichever trade: it holds the chart's place until the next one. */
  held: PnlPathResult | null;
  /** Whether it is the shown trade's. */
  isCurrent: boolean;
};

/** Asks for the trade's path whenever something that it is made of has changed. */
export function usePnlPath(trade: StoredTrade): HeldPath {
  const { id } = trade;
  const key = pathKey(trade);
  const [answer, setAnswer] = useState<{ key: string; result: PnlPathResult } | null>(null);
  useEffect(() => {
    let latest = true;
    void kestrune.getTradePnlPath(id).then((result) => {
      if (latest) setAnswer({ key, result });
    });
    return () => {
      latest = false;
    };
  }, [id, key]);
  return { held: answer?.result ?? null, isCurrent: answer?.key === key };
}
