import type { StoredTrade } from '../trades/trade';
import { type CommissionSettings, rateFor } from './commissions';

/**
 * Whether results with these trades in them are still before commissions: Sierra Chart's lists often hold none, and then
 * no real trade of the journal has one. Where the trader says that a broker charges nothing, nothing is lacking.
 */
export function lacksCommissions(
  trades: readonly StoredTrade[],
  allTrades: readonly StoredTrade[],
  settings: CommissionSettings,
): boolean {
  return hasNone(allTrades) && trades.some((trade) => !trade.isSim && rateOf(trade, settings) !== 0);
}

/** Whether such trades have none although the trader has entered what they cost. */
export function awaitsRecompute(allTrades: readonly StoredTrade[], settings: CommissionSettings): boolean {
  return hasNone(allTrades) && allTrades.some((trade) => !trade.isSim && (rateOf(trade, settings) ?? 0) > 0);
}

function hasNone(allTrades: readonly StoredTrade[]): boolean {
  return allTrades.every(({ isSim, commission }) => isSim || commission === 0);
}

/** A commission that was typed stands, whatever the rates say. */
function rateOf({ commissionOverride, account, symbol }: StoredTrade, settings: CommissionSettings) {
  return commissionOverride ?? rateFor(settings, account, symbol);
}
