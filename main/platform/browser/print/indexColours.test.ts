/*
 * Draws pixels with indexColours and looks their colours up again, so that the tests compare the
 * picture as it is seen, not the order of its colours.
 */
import { expect, it } from 'vitest';
import { indexColours } from './indexColours';

type Colour = [red: number, green: number, blue: number];

/** The picture as it looks once its colours are looked up again; null for one that needs too many. */
function drawn(pixels: readonly Colour[]): Colour[] | null {
  const indexed = indexColours(Uint8Array.from(pixels.flat()));
  if (indexed === null) return null;
  const { colours } = indexed;
  return Array.from(indexed.pixels, (place): Colour => [...colours.subarray(place * 3, place * 3 + 3)] as Colour);
}

function area(count: number, colour: Colour): Colour[] {
  return Array.from({ length: count }, () => colour);
}

const BACKGROUND: Colour = [19, 23, 34];
const GRID: Colour = [42, 46, 57];
const RED: Colour = [239, 83, 80];

it('keeps the colours of a chart, also of a thin line and a small mark', () => {
  // Red is chosen even before the grid: 54,116 * (3 + 100) outweighs 1,587 * (900 + 100).
  const chart = [...area(9000, BACKGROUND), ...area(900, GRID), ...area(100, BACKGROUND), ...area(3, RED)];
  expect(drawn(chart)).toEqual(chart);
});

it('draws the many shades at the edge of letters in fewer that are nearly the same', () => {
  // These make 100 shades of four pixels. Two that differ by one in each part miss by 3 * (4 +
  // 100) = 312, under the 404 allowed, and share a colour.
  const edges = Array.from({ length: 400 }, (_, place): Colour => [place % 200, place % 200, 200 - (place % 2)]);
  const chart = [...area(40_000, BACKGROUND), ...edges];
  const result = drawn(chart) ?? [];
  expect(new Set(result.map(String)).size).toBeLessThan(60);
  const furthest = chart.map((colour, place) =>
    Math.max(...colour.map((part, at) => Math.abs(part - (result[place]?.[at] ?? 0)))),
  );
  expect(Math.max(...furthest)).toBeLessThan(6);
});

it('draws a chart with more colours than a byte can tell as long as few pixels have them', () => {
  // From place 256 on the marks repeat, so with the background there are 257 colours, one too
  // many.
  const marks = Array.from({ length: 300 }, (_, place): Colour => [(place * 7) % 256, (place * 13) % 256, place % 256]);
  const result = drawn([...area(40_000, BACKGROUND), ...marks]) ?? [];
  expect([new Set(result.map(String)).size, result[0]]).toEqual([256, BACKGROUND]);
});

it('leaves a photograph alone', () => {
  const photo = Array.from(
    { length: 64 * 64 },
    (_, place): Colour => [(place % 64) * 4, Math.floor(place / 64) * 4, 90],
  );
  // At most 256 of the 4096 shades are met exactly. The others are off by 16 or more, which makes
  // at least 15 on average, above the 10 allowed.
  expect(drawn(photo)).toBeNull();
});
