import { roundCents } from '../../values/money';

/** How far a win rate stands from the usual one, in standard errors; 0 when nothing can be told. */
export function comboScore(won: number, decided: number, usual: number): number {
  const spread = Math.sqrt((usual * (1 - usual)) / Math.max(decided, 1));
  return decided === 0 || spread === 0 ? 0 : roundCents((won / decided - usual) / spread);
}
