import type { Route } from '../matching/comparedTrades';

type Excursion = { route: Route | null; grossPnl: number; maxOpenProfit: number; maxOpenLoss: number };

/**
 * Whether anybody has told the MFE and MAE that a trade came with, or was typed with, which has no route. A Trades list
 * always does. Where nobody has, both are zero or a result of the trade: its own, or the one before a correction by hand.
 */
export function isExcursionTold(
  { route, grossPnl, maxOpenProfit, maxOpenLoss }: Excursion,
  importedPnl = grossPnl,
): boolean {
  const untold = [0, grossPnl, importedPnl];
  return route === 'list' || !untold.includes(maxOpenProfit) || !untold.includes(maxOpenLoss);
}
