import { useCallback, useEffect, useRef, useState } from 'react';
import { kestrune } from '../../bridge/client';
import { loadTrades } from '../../bridge/tradeList';
import { setTradingDay } from '../../shared/time/tradingDay';
import { PC_ZONE } from '../../shared/time/zoneTime';
import { setRiskSettings } from '../../shared/trades/risk';
import { setSymbolGrouping } from '../../shared/trades/symbolGrouping';
import type { StoredTrade } from '../../shared/trades/trade';
import { patchTrades } from './patchTrades';

export type TradeList = {
  /** Null until the first load has answered. */
  trades: readonly StoredTrade[] | null;
  /** Why the latest load failed, so that what is held may be old, or nothing at all; null when it went well. */
  failure: string | null;
  replaceTrade: (trade: StoredTrade) => void;
  replaceTrades: (trades: readonly StoredTrade[]) => void;
};

/** The page's one copy of the trade list, loaded anew at every change of the data version. */
export function useTrades(dataVersion: number): TradeList {
  const [trades, setTrades] = useState<readonly StoredTrade[] | null>(null);
  const [failure, setFailure] = useState<string | null>(null);
  const edits = useRef(0);

  // biome-ignore lint/correctness/useExhaustiveDependencies: the data version is what asks for a new load
  useEffect(() => {
    let latest = true;
    const load = async (): Promise<void> => {
      const editsBefore = edits.current;
      const [list, tradingDay, risk, grouping] = await Promise.all([
        loadTrades(),
        kestrune.getTradingDay(),
        kestrune.getRiskSettings(),
        kestrune.getSymbolGrouping(),
      ]);
      if (!latest) return;
      // A trade edited meanwhile may be older in this list than in the answer to the edit, or newer.
      if (edits.current !== editsBefore) return load();
      // In force before any page draws the new list, whose days, R and markets depend on them.
      setTradingDay(tradingDay, PC_ZONE);
      setRiskSettings(risk);
      setSymbolGrouping(grouping);
      setTrades(list);
      setFailure(null);
    };
    load().catch((error) => {
      // The earlier list and settings stay in use; the next change of the journal loads again.
      if (latest) setFailure(String(error.message));
    });
    return () => {
      latest = false;
    };
  }, [dataVersion]);

  const replaceTrades = useCallback((fresh: readonly StoredTrade[]) => {
    edits.current += 1;
    setTrades((held) => held && patchTrades(held, fresh));
  }, []);
  const replaceTrade = useCallback((trade: StoredTrade) => replaceTrades([trade]), [replaceTrades]);

  return { trades, failure, replaceTrade, replaceTrades };
}
