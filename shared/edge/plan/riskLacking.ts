import { formatNumber } from '../../values/format';

/** From how many trades with a risk on figures in R tell anything: a few lucky ones would suggest half the balance. */
export function neededWithRisk(minTrades: number): number {
  return Math.max(2, minTrades);
}

/** "at least 10 trades with a risk", which figures in R need; null when there are enough. */
export function tradesLacking(measured: number, minTrades: number): string | null {
  const needed = neededWithRisk(minTrades);
  if (measured >= needed) return null;
  return `${measured === 0 ? 'trades' : `at least ${needed} trades`} with a risk`;
}

/** The same as a note for the trader. */
export function riskLacking(measured: number, minTrades: number): string | null {
  const lacking = tradesLacking(measured, minTrades);
  if (!lacking) return null;
  const found = measured === 0 ? '' : ` ${thereAre(measured)}`;
  return `Needs ${lacking} (a stop, or a default risk).${found}`;
}

/** "There is 1." */
export function thereAre(count: number): string {
  return `There ${count === 1 ? 'is' : 'are'} ${formatNumber(count)}.`;
}
