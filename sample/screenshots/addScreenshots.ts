/*
 * Draws charts from the sample prices and keeps them as screenshots of trades and of sessions.
 * Trades from FIRST_DAY on are chosen by lot, some get a second picture, and the last twelve days
 * with a pictured trade get one of the whole morning. All pass through keep, which cuts the prices
 * to a span and stores the picture. Spans are on the exchange's clock read as UTC, as the prices
 * are.
 */
import { writeScreenshot } from '../../main/screenshots/keepScreenshot';
import type { ScreenshotParent } from '../../main/store/screenshots';
import { ensureSession } from '../../main/store/sessionRecords';
import { instantOf, MARKET_ZONE } from '../../shared/time/zoneTime';
import type { StoredTrade } from '../../shared/trades/trade';
import type { Price } from '../prices';
import type { Sample } from '../sample';
import { chartPicture } from './chartPicture';

const BEFORE = 40 * 60_000;
const AFTER = 25 * 60_000;
/** The trader began to keep pictures late, and doesn't take one of every trade. */
const FIRST_DAY = '2026-03-16';
const CAPTIONS = ['Entry on the second touch', 'Where I should have taken half', 'After the exit', ''];

/** Charts of some of the later trades, and of the last days as a whole. */
export function addScreenshots({ journal, trades, prices, random }: Sample): void {
  // ISO times sort as text, so a plain comparison finds the later trades; earlier ones use up no
  // random number.
  const pictured = trades.filter(({ entryTime }) => entryTime >= FIRST_DAY && random() < 0.45);
  for (const trade of pictured) {
    const { entryTime, exitTime } = trade;
    const span = { from: Date.parse(`${entryTime}Z`) - BEFORE, to: Date.parse(`${exitTime}Z`) };
    // A trade from 10:00 to 10:20 is shown from 09:20 to 10:45; the second picture below stops at
    // 10:20.
    keep({ tradeId: trade.id }, trade, [trade], { ...span, to: span.to + AFTER });
    if (random() < 0.3) keep({ tradeId: trade.id }, trade, [trade], span);
  }
  const days = [...new Set(pictured.map(({ entryTime }) => entryTime.slice(0, 10)))].slice(-12);
  for (const day of days) {
    const [first, ...others] = trades.filter(({ entryTime }) => entryTime.startsWith(day));
    if (!first) continue;
    // A chart shows one contract, that of the day's first trade. Its other trades that day are
    // marked too, whether or not they have pictures of their own.
    const same = [first, ...others.filter(({ contract }) => contract === first.contract)];
    const start = Date.parse(`${day}T09:00Z`);
    keep({ sessionId: ensureSession(journal, day) }, first, same, { from: start, to: start + 3 * 3_600_000 });
  }

  function keep(
    parent: ScreenshotParent,
    { symbol, contract, exitTime }: StoredTrade,
    marked: readonly StoredTrade[],
    { from, to }: { from: number; to: number },
  ): void {
    // A contract without prices gives an empty list, not an error.
    const shown: Price[] = (prices.get(contract) ?? []).filter(({ time }) => time >= from && time <= to);
    // Unlike the span, capturedAt is a true instant, converted from the exit time in the market's
    // zone.
    writeScreenshot(journal, chartPicture(symbol, contract, shown, marked), {
      parent,
      moment: 'shot',
      extension: '.png',
      caption: CAPTIONS[Math.floor(random() * CAPTIONS.length)],
      capturedAt: new Date(instantOf(exitTime, MARKET_ZONE)).toISOString(),
    });
  }
}
