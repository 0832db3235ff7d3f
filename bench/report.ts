/*
 * Draws chart pictures, links them in a small HTML page and times how long printing that page to a
 * PDF takes. The pictures stay in memory and reach the printer through a handler for the
 * screenshot scheme. They are drawn before the clock starts, so their making doesn't count.
 */
import { tmpdir } from 'node:os';
import { browserPaths } from '../main/platform/browser/browserPaths';
import { printPdf } from '../main/platform/browser/print/printPdf';
import { SCREENSHOT_SCHEME, screenshotUrl } from '../shared/settings/media';
import { seededRandom } from '../shared/values/seededRandom';
import { createCanvas } from './canvas';
import type { Timing } from './timing';

const CHARTS = 50;
const WIDTH = 1920;
const HEIGHT = 1080;

/** Prints a PDF with the charts of whole Full HD screens. */
export async function benchReport(): Promise<Timing[]> {
  const charts = Array.from({ length: CHARTS }, (_, place) => chart(place));
  const pictures = charts.map(
    (_, place) => `<p><img src="${screenshotUrl(String(place))}" style="max-width: 100%"></p>`,
  );
  const readChart = async ({ pathname }: URL) => {
    // The path names the place in the list: "/7" gives charts[7]. A place that doesn't exist is
    // answered with null.
    const bytes = charts[Number(pathname.slice(1))];
    return bytes === undefined ? null : { type: 'image/png', bytes };
  };
  const start = performance.now();
  const pdf = await printPdf(`<!doctype html><title>Charts</title><body>${pictures.join('')}`, {
    executables: browserPaths(),
    tempFolder: tmpdir(),
    schemes: new Map([[SCREENSHOT_SCHEME, readChart]]),
  });
  const ms = performance.now() - start;
  return [{ name: `report with ${CHARTS} charts, ${(pdf.length / 1e6).toFixed(1)} MB`, ms }];
}

/** Candles, each with its prices beside it. */
function chart(seed: number): Buffer {
  const random = seededRandom(seed);
  const canvas = createCanvas(WIDTH, HEIGHT, ['0a0c11', '7fb8a4', 'c9515a', '7d8798']);
  let middle = HEIGHT / 2;
  for (let x = 0; x < WIDTH; x += 80) {
    const height = 20 + random() * 200;
    // A candle is less than 220 high, so a middle between 120 and 960 keeps it inside the picture.
    middle = Math.min(HEIGHT - 120, Math.max(120, middle + (random() - 0.5) * 200));
    const top = middle - height / 2;
    canvas.fill(x, top, 8, height, random() < 0.5 ? 1 : 2);
    // One number for every 18 pixels: a candle 100 high gets six.
    for (let y = top; y < top + height; y += 18) canvas.write(x + 14, y, String(Math.floor(random() * 9999)), 3);
  }
  return canvas.png();
}
