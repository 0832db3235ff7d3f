import { roundCents } from '../money';
import type { StoredTrade } from '../trade';
import { sumOf } from './average';

export type ExitPathPoint = { time: string; pnl: number };

// Gains that cancel out leave a sum of rounding noise, and dividing by it would send the path to absurd heights.
const NOISE_SHARE = 0.00001;

/** The gross P&L as the exits realised it, each by what its price move earned. */
export function exitPath(
  trade: Pick<StoredTrade, 'direction' | 'entryTime' | 'entryPrice' | 'exits' | 'grossPnl'>,
): ExitPathPoint[] {
  const sign = trade.direction === 'long' ? 1 : -1;
  const gains = trade.exits.map((exit) => (exit.price - trade.entryPrice) * exit.quantity * sign);
  const quantities = trade.exits.map((exit) => exit.quantity);
  const totalGain = sumOf(gains);
  const isLevel = Math.abs(totalGain) <= NOISE_SHARE * sumOf(gains.map(Math.abs));
  const parts = isLevel ? quantities : gains;
  const whole = isLevel ? sumOf(quantities) || 1 : totalGain;

  let realised = 0;
  const steps = trade.exits.map((exit, place) => {
    realised += trade.grossPnl * ((parts[place] ?? 0) / whole);
    return { time: exit.time, pnl: roundCents(realised) };
  });
  return [{ time: trade.entryTime, pnl: 0 }, ...steps];
}
