import { routeOf } from '../matching/storedFills';
import { importedFields } from './importedFields';

type TradeOrigin = { platform: string; sourceFile: string; grossPnl: number; originalJson: string | null };

/**
 * Whether anybody has told an excursion of this trade. A Trades list always does. Where nobody has, both amounts are zero
 * or the trade's result, which may be the one that it had before a correction by hand.
 */
export function isExcursionTold(amounts: readonly number[], trade: TradeOrigin): boolean {
  if (trade.platform !== 'manual' && routeOf(trade.sourceFile) === 'list') return true;
  const untold = [0, trade.grossPnl, importedFields(trade.originalJson)?.grossPnl];
  return !amounts.every((amount) => untold.includes(amount));
}
