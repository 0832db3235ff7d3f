/*
 * Checks that the dates under the equity chart keep even distances at many widths. One simulated
 * run stands in for both sides, and only the axes and grid of its options are drawn as SVG, from
 * which the positions of the dates are read.
 */
import { expect, it } from 'vitest';
import { simulate } from '../../../shared/edge/simulation/simulate';
import { testTrade } from '../../../shared/stats/testTrade';
import { addDays } from '../../../shared/time/tradingDay';
import { netPnl } from '../../../shared/trades/risk';
import { svgChart } from '../../kit/charts/svgChart';
import { TEST_COLORS } from '../../kit/charts/testColors';
import { equityOption } from './equityOption';
import { equityPlaces } from './equityPlaces';

it.each([90, 760])('keeps its dates at even distances, however many have room, over %i trades', (count) => {
  // The factor 0.6 puts one or two trades on a day: the first six fall on days 0, 0, 1, 1, 2 and
  // 3.
  const trades = Array.from({ length: count }, (_, place) =>
    testTrade({ id: place + 1, grossPnl: 10, entryTime: `${addDays('2025-04-14', Math.floor(place * 0.6))}T10:00:00` }),
  );
  const rules = { maxTradesPerDay: null, dailyLossLimit: null, dailyProfitTarget: null };
  const run = simulate(trades, { startBalance: 100, sizing: { mode: 'actual' }, ...rules }, netPnl, () => null);
  const runs = { asTraded: run, simulated: run, simulatedName: 'Plan' };
  const view = { x0: 0, x1: count, y0: 0, y1: 10 * count };
  const { xAxis, yAxis, grid } = equityOption(TEST_COLORS, equityPlaces(run, run, 100, 'trade'), runs, null, view);

  for (let width = 340; width < 700; width += 2) {
    const dates = svgChart({ xAxis, yAxis, grid }, width, 260).matchAll(/translate\(([\d.]+) [^>]*>\d+ \w{3} 20\d\d</g);
    const places = [...dates].map(([, x]) => Number(x));
    const steps = places.slice(1).map((x, at) => x - (places[at] ?? 0));
    // Without this, a chart with fewer than two dates would pass, since the largest of no steps is
    // minus infinity.
    expect(steps.length).toBeGreaterThan(0);
    expect(Math.max(...steps) - Math.min(...steps)).toBeLessThan(1);
  }
});
