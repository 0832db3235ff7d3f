import type { StoredTrade } from '../../trades/trade';
import { group, type TradeGroup } from '../../trades/tradeGroup';
import { formatCurrency, formatDay, formatNumber } from '../../values/format';
import type { SimPoint, SimRun } from './simulate';

/** A run's trades, or those of its largest fall. */
export type RunPart = 'all' | 'drawdown';

/** The trades from the one after the high to the bottom. */
export function drawdownTrades(run: SimRun): StoredTrade[] {
  return pointsOfFall(run).map(({ trade }) => trade);
}

function pointsOfFall({ taken, drawdownSpan }: SimRun): SimPoint[] {
  return drawdownSpan ? taken.slice(drawdownSpan.from + 1, drawdownSpan.to + 1) : [];
}

export function drawdownTitle(run: SimRun, name: string): string {
  const points = pointsOfFall(run);
  const [first, last] = [points[0], points.at(-1)];
  if (!first || !last) return `${name}: no drawdown`;
  const end = last.day === first.day ? '' : ` → ${formatDay(last.day)}`;
  return `${name}: ${formatCurrency(run.maxDrawdown)} drawdown, ${formatDay(first.day)}${end}`;
}

/** What the trades window opens for a figure of a run. */
export function runTrades(run: SimRun, name: string, part: RunPart): { kicker: string; group: TradeGroup } {
  if (part === 'drawdown') {
    return { kicker: 'Max drawdown', group: group(drawdownTitle(run, name), drawdownTrades(run)) };
  }
  const title = `${name}: ${formatNumber(run.taken.length)} trades, ${formatCurrency(run.net)}`;
  return {
    kicker: 'Net',
    group: group(
      title,
      run.taken.map(({ trade }) => trade),
    ),
  };
}
