import type { StoredTrade, TradeExit } from '../trades/trade';
import { roundCents } from '../values/money';

type ExitPathPoint = { time: string; pnl: number };

// Gains that cancel out leave a sum of rounding noise, and dividing by it would send the path to absurd heights.
const NOISE_SHARE = 0.00001;

/** The gross P&L as the exits realised it, each by what its price move earned. */
export function exitPath(
  trade: Pick<StoredTrade, 'direction' | 'entryTime' | 'entryPrice' | 'exits' | 'grossPnl'>,
): ExitPathPoint[] {
  const { direction, entryPrice, exits, grossPnl } = trade;
  const sign = direction === 'long' ? 1 : -1;
  const gainOf = ({ price, quantity }: TradeExit) => (price - entryPrice) * quantity * sign;
  let totalGain = 0;
  let totalSize = 0;
  let totalQuantity = 0;
  for (const exit of exits) {
    const gain = gainOf(exit);
    totalGain += gain;
    totalSize += Math.abs(gain);
    totalQuantity += exit.quantity;
  }
  const isLevel = Math.abs(totalGain) <= NOISE_SHARE * totalSize;

  const path: ExitPathPoint[] = [{ time: trade.entryTime, pnl: 0 }];
  let realised = 0;
  for (const exit of exits) {
    realised += grossPnl * (isLevel ? exit.quantity / (totalQuantity || 1) : gainOf(exit) / totalGain);
    path.push({ time: exit.time, pnl: roundCents(realised) });
  }
  return path;
}
