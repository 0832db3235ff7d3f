/*
 * Words the badges and hints that tell where a trade's stop, target and risk come from. The
 * sources are tested in order of precedence, an edit before a copy or an import, so the first
 * match decides.
 */
import type { FoundRisk } from '../../../shared/trades/risk';
import type { StoredTrade } from '../../../shared/trades/trade';

/** Says what to do wherever R is missing. */
export const NO_RISK_HINT = 'Add a stop price or risk with Edit trade, or set a default risk in Settings';

/** The badge of a value that came from Sierra Chart. */
export const SIERRA_SHORT = 'SC';

/** Where the trade's stop comes from. */
export function stopSource(trade: StoredTrade): string | undefined {
  if (trade.stopOverride !== null) return 'Edited';
  if (trade.stopCopiedFrom !== null) return 'Copied';
  return trade.importedStopPrice === null ? undefined : SIERRA_SHORT;
}

export function targetSource(trade: StoredTrade): string | undefined {
  if (trade.targetOverride !== null) return 'Edited';
  return trade.importedTargetPrice === null ? undefined : SIERRA_SHORT;
}

export function stopHint({ stopPrice, stopOverride, stopCopiedFrom }: StoredTrade, isEstimated: boolean): string {
  // Tested before the missing price, because an estimate can be shown for a trade that has no stop
  // of its own.
  if (isEstimated) return 'Estimated from your default risk; add the real one with Edit trade';
  if (stopPrice === null) return 'Add one with Edit trade';
  // An edit outranks the copy here as in stopSource, so an edited stop no longer names the trade
  // it was copied from.
  if (stopOverride !== null || stopCopiedFrom === null) return 'Initial stop';
  return `Initial stop, copied from the same trade on ${stopCopiedFrom}`;
}

export function riskHint(found: FoundRisk | null): string {
  if (!found) return NO_RISK_HINT;
  return found.source === 'default'
    ? 'From your default risk (Settings → Trading → Risk)'
    : 'What the trade stood to lose at the stop';
}

/**
 * Undefined stands for no badge: a risk worked out from the stop needs none.
 */
export const RISK_BADGES = { override: 'Set by you', default: 'Default', stop: undefined } as const;
