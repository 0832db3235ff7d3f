import { tScore } from './tScore';

export type Sureness = 'strong' | 'likely' | 'unclear';

export const SURENESS_LABEL: Record<Sureness, string> = { strong: 'Strong', likely: 'Likely', unclear: 'Unclear' };

/** How sure a group's edge is, by its score. */
export function sureness(score: number): Sureness {
  const size = Math.abs(score);
  if (size >= 2) return 'strong';
  return size >= 1 ? 'likely' : 'unclear';
}

/** Whether trades lost money beyond chance, and are enough to tell. A plan leaves out no others. */
export function surelyLost(results: readonly number[], minTrades: number): boolean {
  return surenessOfLoss(results, minTrades) === 'strong';
}

/** The same where a good guess will do. */
export function likelyLost(results: readonly number[], minTrades: number): boolean {
  return surenessOfLoss(results, minTrades) !== 'unclear';
}

function surenessOfLoss(results: readonly number[], minTrades: number): Sureness {
  return results.length < minTrades ? 'unclear' : sureness(Math.min(0, tScore(results)));
}
