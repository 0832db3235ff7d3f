import { entryDay } from '../time/tradingDay';
import { outcome } from '../trades/risk';
import type { StoredTrade } from '../trades/trade';

type WinRatePoint = { day: string; winRate: number | null };

/** For each traded day the win rate of it and the traded days before it, `window` days in all. */
export function rollingWinRate(trades: readonly StoredTrade[], window = 10): WinRatePoint[] {
  const days = new Map<string, { win: number; loss: number; breakeven: number }>();
  for (const trade of trades) {
    const day = entryDay(trade);
    const counts = days.get(day) ?? { win: 0, loss: 0, breakeven: 0 };
    counts[outcome(trade)] += 1;
    days.set(day, counts);
  }
  const ordered = [...days].sort(([a], [b]) => (a < b ? -1 : 1));
  return ordered.map(([day], place) => {
    let wins = 0;
    let decided = 0;
    for (const [, { win, loss }] of ordered.slice(Math.max(0, place - window + 1), place + 1)) {
      wins += win;
      decided += win + loss;
    }
    return { day, winRate: decided === 0 ? null : wins / decided };
  });
}
