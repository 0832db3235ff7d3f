import { formatNumber } from '../../values/format';

/** From how many trades with a risk on figures in R tell anything: a few lucky ones would suggest half the balance. */
export function neededWithRisk(minTrades: number): number {
  return Math.max(2, minTrades);
}

/** What figures in R lack; null when there are enough trades with a risk. */
export function riskLacking(measured: number, minTrades: number): string | null {
  const needed = neededWithRisk(minTrades);
  if (measured >= needed) return null;
  if (measured === 0) return 'Needs trades with a risk (a stop, or a default risk).';
  return `Needs at least ${needed} trades with a risk (a stop, or a default risk). ${thereAre(measured)}`;
}

/** "There is 1." */
export function thereAre(count: number): string {
  return `There ${count === 1 ? 'is' : 'are'} ${formatNumber(count)}.`;
}
