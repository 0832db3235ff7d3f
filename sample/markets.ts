/** What the sample trader trades: prices from the first to the last day, and the usual distance of a stop in ticks. */
const MARKETS = {
  MNQ: { from: 19_100, to: 26_380, stop: 95 },
  MES: { from: 5390, to: 7030, stop: 26 },
  MGC: { from: 3260, to: 4495, stop: 42 },
};
export type MarketRoot = keyof typeof MARKETS;

export function stopTicks(root: string): number {
  const market = new Map(Object.entries(MARKETS)).get(root);
  if (!market) throw new Error(`The sample trader doesn't trade ${root}`);
  return market.stop;
}

export const FIRST_DAY = '2025-04-14';
export const LAST_DAY = '2026-06-10';

const START = Date.parse(FIRST_DAY);
const LENGTH = Date.parse(LAST_DAY) - START;
const HOUR = 3_600_000;

/** Swings around the way from the first to the last price: their length in hours and share of the price. */
const SWINGS = [
  { hours: 1400, share: 0.03 },
  { hours: 410, share: 0.012 },
  { hours: 61, share: 0.005 },
  { hours: 5.3, share: 0.004 },
  { hours: 0.83, share: 0.0025 },
  { hours: 0.21, share: 0.0008 },
];

/** Where the market stood about then; the time is the exchange's clock as if it were UTC. */
export function marketPrice(root: MarketRoot, time: number): number {
  const { from, to } = MARKETS[root];
  const left = 1 - (time - START) / LENGTH;
  const middle = to - (to - from) * left;
  // Every swing ends at the last day, so that the last prices are those named above.
  const swing = SWINGS.reduce((sum, { hours, share }) => sum + share * Math.sin((left * LENGTH) / HOUR / hours), 0);
  return middle * (1 + swing);
}
