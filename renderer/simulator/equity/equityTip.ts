/*
 * Words the tooltip for one place of the equity chart. The trades that each run took there are
 * summed into a line with the balance after the last of them. A simulated run without any is said
 * to have skipped the trade, or, per day, to have kept the balance that its curve carries over.
 */
import type { SimPoint } from '../../../shared/edge/simulation/simulate';
import { formatCurrency, formatDateTime, formatDay, formatNumber, tradeCount } from '../../../shared/values/format';
import { roundCents } from '../../../shared/values/money';
import { bold, chartTip, type TipLine } from '../../kit/charts/chartTip';
import type { EquityPlaces } from './equityPlaces';

/** What an equity chart says of a place. */
export function equityTip(equity: EquityPlaces, place: number, simulatedName: string): string {
  if (place === 0) return chartTip('Start', ['Balance ', bold(formatCurrency(equity.start))]);
  const asTraded = equity.asTraded.takenAt(place);
  const [first] = asTraded;
  if (!first) return '';
  const simulated = equity.simulated.takenAt(place);
  const traded = line('As traded: ', asTraded);
  if (equity.step === 'trade') {
    const { symbol, entryTime } = first.trade;
    return chartTip(
      `Trade ${formatNumber(place)} · ${symbol} · ${formatDateTime(entryTime)}`,
      traded,
      simulated.length > 0 ? line(`${simulatedName}: `, simulated) : `${simulatedName}: skipped`,
    );
  }
  // Per day the curve has every place.
  const carried = equity.simulated.curve[2 * place + 1] ?? equity.start;
  return chartTip(
    `${formatDay(first.day)} · ${tradeCount(asTraded.length)}`,
    traded,
    simulated.length > 0
      ? line(`${simulatedName}: `, simulated, ` (${formatNumber(simulated.length)})`)
      : [`${simulatedName}: no trades · `, bold(formatCurrency(carried))],
  );
}

/**
 * Expects the points in the order they were taken, since the last one gives the balance: results
 * of 10 and 20 from 100 read $30.00 → $130.00. Rounding to cents removes what adding binary
 * fractions leaves behind.
 */
function line(name: string, points: readonly SimPoint[], count = ''): TipLine {
  const sum = roundCents(points.reduce((total, { result }) => total + result, 0));
  return [`${name}${formatCurrency(sum)}${count} → `, bold(formatCurrency(points.at(-1)?.balance ?? 0))];
}
