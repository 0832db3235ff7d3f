import { isOneOf, isRecord } from '../../shared/values/checks';

// No view reads these: they are kept with the layout, which counts as changed when one of them is.

const CARD_IDS = [
  'netPnl',
  'winRate',
  'profitFactor',
  'expectancy',
  'averageWinner',
  'averageLoser',
  'maxDrawdown',
  'tradingDays',
  'totalTrades',
  'dayWinRate',
  'commissions',
  'averageDaily',
  'averageR',
  'maxDrawdownR',
  'maxDrawdownDuration',
  'maxWinsInRow',
  'maxLossesInRow',
  'sharpe',
  'sortino',
  'calmar',
  'recoveryFactor',
  'tradesPerDay',
  'openProfit',
  'openLoss',
  'winnersOpenProfit',
  'winnersOpenLoss',
  'losersOpenProfit',
  'losersOpenLoss',
  'winnerTicks',
  'loserTicks',
  'exitEfficiency',
  'postExit',
  'exitsNearPeak',
] as const;

export const SUMMARY_SECTIONS = ['keys', 'risk', 'account', 'trades', 'streaks'] as const;

export type SummarySection = (typeof SUMMARY_SECTIONS)[number];
export type CardState = { id: (typeof CARD_IDS)[number]; state: 'shown' | 'hidden' };

/** Every card once: the stored ones in their order, then the others. */
export function savedCards(stored: unknown): CardState[] {
  const states = new Map<CardState['id'], CardState['state']>();
  for (const entry of Array.isArray(stored) ? stored : []) {
    if (!isRecord(entry) || !isOneOf(entry.id, CARD_IDS) || states.has(entry.id)) continue;
    states.set(entry.id, entry.state === 'hidden' ? 'hidden' : 'shown');
  }
  for (const id of CARD_IDS) if (!states.has(id)) states.set(id, 'shown');
  return [...states].map(([id, state]) => ({ id, state }));
}
