/*
 * Checks the colours that stand for win rates, and how they blend and spread over a shape.
 */
import { expect, it } from 'vitest';
import { blend, winRateColor, winRateStops } from './winRateColor';

const [RED, GREEN] = ['#ff0000', '#00ff00'];

// The rates 0.1 and 0.9 lie beyond 0.3 and 0.7, so they are held at the plain end colours.
it.each([
  { rate: 0.1, color: 'hsl(0.0, 100.0%, 50.0%)' },
  { rate: 0.5, color: 'hsl(60.0, 100.0%, 50.0%)' },
  { rate: 0.9, color: 'hsl(120.0, 100.0%, 50.0%)' },
])('paints a win rate of $rate', ({ rate, color }) => expect(winRateColor(rate, RED, GREEN)).toBe(color));

it('turns the shorter way round, and switches between colours that it can’t read', () => {
  // From hue 0 to hue 300 the shorter way is 60 degrees back, and half of that ends at 330.
  expect(blend('#ff0000', '#ff00ff', 0.5)).toBe('hsl(330.0, 100.0%, 50.0%)');
  expect([0.4, 0.5].map((share) => blend('Canvas', GREEN, share))).toEqual(['Canvas', GREEN]);
});

it('runs from the top of a shape to its bottom', () => {
  const stops = winRateStops(0.7, 0.3, RED, GREEN);
  // 24 equal steps have 25 ends.
  expect(stops.map(({ offset }) => offset)).toHaveLength(25);
  expect([stops[0]?.color, stops[24]?.color]).toEqual([winRateColor(1, RED, GREEN), winRateColor(0, RED, GREEN)]);
});
