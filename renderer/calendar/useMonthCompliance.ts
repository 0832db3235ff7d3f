import { useMemo } from 'react';
import { kestrune } from '../../bridge/client';
import { type MonthCompliance, monthCompliance } from '../../shared/prop/monthCompliance';
import type { StoredTrade } from '../../shared/trades/trade';
import { useLoaded } from '../kit/background/useLoaded';

/** How well the month kept the limits of the chosen prop accounts; null while unknown, and when none traded in it. */
export function useMonthCompliance(
  trades: readonly StoredTrade[] | null,
  chosen: readonly string[],
  month: string,
): MonthCompliance | null {
  const { value: setup } = useLoaded(() => kestrune.getCommissionSetup(), []);
  // Replays every account over the whole journal, and so not once a month.
  const complianceOf = useMemo(
    () => setup && trades && monthCompliance(setup.accounts, trades, chosen),
    [setup, trades, chosen],
  );
  return useMemo(() => complianceOf?.(month) ?? null, [complianceOf, month]);
}
