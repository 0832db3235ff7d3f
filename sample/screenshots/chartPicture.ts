/*
 * Draws prices as a candle chart and returns it as PNG bytes. The prices are first grouped into
 * one-minute candles, whose lowest low and highest high set the vertical scale. The nested helpers
 * share that scale, the start time and the canvas, so they work only once these exist. Drawing
 * goes from the grid to the candles, the average and at last the trades' stops and arrows.
 */
import { createCanvas } from '../../bench/canvas';
import { roundPrice } from '../../shared/trades/contracts';
import type { StoredTrade } from '../../shared/trades/trade';
import { type Price, timeOf } from '../prices';

type Candle = { open: number; high: number; low: number; close: number; prices: number };
type ChartedTrade = Pick<StoredTrade, 'direction' | 'entryTime' | 'entryPrice' | 'exits' | 'stopPrice'>;

const WIDTH = 1320;
const HEIGHT = 720;
const PLOT = { right: 1190, top: 60, bottom: 610 };
const MINUTE = 60_000;
const PALETTE = ['0a0c11', '1b2029', '7d8798', '7fb8a4', '56606f', 'd6a24e', 'f2f5f9', '24332f', '1d222b', 'c9515a'];
/**
 * Each number is a position in PALETTE, so the two lists must change together: UP is 3 and
 * therefore '7fb8a4'.
 */
const [GRID, TEXT, UP, DOWN, AVERAGE, MARK, UP_VOLUME, DOWN_VOLUME, STOP] = [1, 2, 3, 4, 5, 6, 7, 8, 9];

/** A chart of one-minute candles as a PNG file, with the trades' fills and stops marked. */
export function chartPicture(
  symbol: string,
  contract: string,
  prices: readonly Price[],
  trades: readonly ChartedTrade[],
): Buffer {
  const canvas = createCanvas(WIDTH, HEIGHT, PALETTE);
  const start = prices[0]?.time ?? 0;
  const candles = candlesOf(prices);
  const low = Math.min(...candles.map((candle) => candle.low));
  const high = Math.max(...candles.map((candle) => candle.high));
  // With 116 candles a step is 1160 / 116 = 10 pixels; the first starts at 20 and the last slot
  // ends at 1180, just short of the plot's right edge.
  const step = (PLOT.right - 30) / candles.length;
  const xOf = (time: number) => 20 + ((time - start) / MINUTE) * step;
  // Pixels count downwards, so the price is subtracted from the bottom: the low lands on 610, the
  // high on 60 and the middle on 335.
  const yOf = (price: number) => PLOT.bottom - ((price - low) / (high - low)) * (PLOT.bottom - PLOT.top);

  canvas.write(24, 22, `${contract} 1 MIN`, TEXT);
  for (let line = 0; line <= 4; line += 1) {
    const price = low + ((high - low) * line) / 4;
    canvas.fill(0, yOf(price), PLOT.right, 1, GRID);
    canvas.write(PLOT.right + 12, yOf(price) - 7, roundPrice(symbol, price).toFixed(2), TEXT);
  }
  for (const [index, { open, high: top, low: bottom, close, prices: count }] of candles.entries()) {
    const [color, volume] = close >= open ? [UP, UP_VOLUME] : [DOWN, DOWN_VOLUME];
    const x = 20 + index * step;
    // The height comes from the candle's range and its count of prices, not from traded volume. A
    // quarter of the whole range and 9 prices give 20 + 65 + 6 = 91 pixels.
    const bars = 20 + ((top - bottom) / (high - low)) * 260 + (count % 7) * 3;
    canvas.fill(x, HEIGHT - bars, step * 0.7, bars, volume);
    canvas.fill(x + step * 0.35 - 1, yOf(top), 2, yOf(bottom) - yOf(top), color);
    // At least two pixels, or a candle that closes where it opened would have no body.
    canvas.fill(x, yOf(Math.max(open, close)), step * 0.7, Math.max(2, Math.abs(yOf(open) - yOf(close))), color);
  }
  drawAverage();
  for (const trade of trades) drawTrade(trade);
  return canvas.png();

  function drawAverage(): void {
    let average = candles[0]?.open ?? 0;
    let before = yOf(average);
    for (const [index, { close }] of candles.entries()) {
      // Each close pulls the average a tenth of the way: from 100, a close of 110 makes it 101.
      average += (close - average) / 10;
      const from = before;
      before = yOf(average);
      // The canvas is only given rectangles here, so the slope is made of small squares, one pixel
      // apart, between the last value and the new one.
      for (let part = 0; part < step; part += 1) {
        canvas.fill(20 + index * step + part, from + ((before - from) * part) / step, 2, 2, AVERAGE);
      }
    }
  }

  function drawTrade({ direction, entryTime, entryPrice, exits, stopPrice }: ChartedTrade): void {
    const entry = timeOf(entryTime);
    // A trade without exits ends where it began, which leaves its stop line no width.
    const exit = timeOf(exits.at(-1)?.time ?? entryTime);
    if (stopPrice !== null) canvas.fill(xOf(entry), yOf(stopPrice), xOf(exit) - xOf(entry), 2, STOP);
    arrow(entry, entryPrice, direction === 'long');
    for (const { time, price } of exits) arrow(timeOf(time), price, direction === 'short');
  }

  /** A purchase points up from below its price, a sale down from above. */
  function arrow(time: number, price: number, isPurchase: boolean): void {
    // Positive is below the price. The rows widen as they move away from it, so the tip is on the
    // price's side.
    const side = isPurchase ? 1 : -1;
    for (let row = 0; row < 12; row += 1) {
      canvas.fill(xOf(time) - row * 0.6, yOf(price) + side * (8 + row), row * 1.2 + 1, 1, MARK);
    }
  }
}

function candlesOf(prices: readonly Price[]): Candle[] {
  const candles: Candle[] = [];
  const start = prices[0]?.time ?? 0;
  for (const { time, price } of prices) {
    // Counts whole minutes since the first price, so prices must come in order of time: 59 seconds
    // gives 0, 60 seconds gives 1.
    const index = Math.floor((time - start) / MINUTE);
    const candle = candles[index];
    if (candle) {
      candle.high = Math.max(candle.high, price);
      candle.low = Math.min(candle.low, price);
      candle.close = price;
      candle.prices += 1;
    } else {
      // A candle opens at the close before it and its range includes that price, so a jump between
      // minutes shows inside the candle.
      const open = candles.at(-1)?.close ?? price;
      candles[index] = { open, high: Math.max(open, price), low: Math.min(open, price), close: price, prices: 1 };
    }
  }
  // A minute without prices leaves a hole in the array; the filter closes it up, so index and
  // minute can differ afterwards.
  return candles.filter((candle) => candle !== undefined);
}
