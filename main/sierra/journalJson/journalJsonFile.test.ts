/*
 * Checks how the other journal's JSON export becomes trades: what is taken over, what is
 * converted, what is skipped and what is refused. Each test spreads its changes over one complete
 * sample trade and hands it to the parser as JSON text, so no journal or file on disk is needed.
 * The expected sizes, symbols and counts follow from the sample's numbers, so changing one of
 * those shifts results in several tests.
 */
import { expect, it } from 'vitest';
import { parseJournalJson } from './journalJsonFile';

/**
 * A long of 3 contracts that gained 2 points. Its P&L of 250 is neither the 300 of the full size
 * nor the 30 of a micro, so the symbol stays ES unless a test sets another P&L.
 */
const ENTRY = {
  is_closed: 1,
  direction: 'LONG',
  account: 'simA',
  symbol_raw: 'ESZ24.CME',
  open_datetime: '2024-11-05T09:30:12',
  close_datetime: '2024-11-05T09:40:00',
  entry_price: 5000,
  exit_price: 5002,
  qty: 3,
  pnl: 250,
  commission: -6,
  mfe: 300,
  mae: 50,
};

const parse = (...trades: unknown[]) => parseJournalJson(JSON.stringify({ format: 'qvd-journal-export', trades }));
/**
 * Lies between the sample's entry and exit times, at its exit price.
 */
const fill = (side: string, qty: number) => ({ side, qty, price: 5002, datetime: '2024-11-05T09:35:00' });

it('reads a trade with its notes, strategies and screenshots', () => {
  const file = parse({
    ...ENTRY,
    notes: 'Late',
    is_bookmarked: 1,
    strategy: 'strat_12',
    strategies: '[" Breakout ", "Breakout", ""]',
    screenshots: ['a.png', 5],
  });
  // With no fills, the whole size leaves in one exit at the entry's own price and time. The
  // commission turns positive and the open loss negative, whatever sign the file gave them.
  // "strat_12" is only counted, and the two spellings of Breakout become one after trimming.
  expect(file).toEqual({
    trades: [
      {
        trade: {
          platform: 'sierra-chart',
          account: 'simA',
          symbol: 'ES',
          contract: 'ESZ24',
          isSim: true,
          direction: 'long',
          entryTime: '2024-11-05T09:30:12',
          exitTime: '2024-11-05T09:40:00',
          quantity: 3,
          entryPrice: 5000,
          exitPrice: 5002,
          exits: [{ quantity: 3, price: 5002, time: '2024-11-05T09:40:00' }],
          grossPnl: 250,
          commission: 6,
          maxOpenProfit: 300,
          maxOpenLoss: -50,
          stopPrice: null,
          targetPrice: null,
          note: '',
        },
        screenshots: ['a.png'],
        notes: 'Late',
        bookmarked: true,
        strategies: ['Breakout'],
      },
    ],
    skipped: 0,
    strategyCodes: 1,
    partial: 0,
  });
});

// Only sells close a long: 1 + 1 sold of 3 makes a trade of 2 that counts as partial. Without a
// usable closing fill the entry's own size stands, with a single exit made from its exit price.
it.each([
  {
    name: 'closed in part',
    fills: [fill('BUY', 3), fill('SELL', 1), fill('SELL', 1)],
    quantity: 2,
    exits: 2,
    partial: 1,
  },
  { name: 'closed wholly', fills: JSON.stringify([fill('SELL', 3)]), quantity: 3, exits: 1, partial: 0 },
  { name: 'without closing fills', fills: [fill('BUY', 3), null], quantity: 3, exits: 1, partial: 0 },
  { name: 'with fills that can’t be read', fills: '[{', quantity: 3, exits: 1, partial: 0 },
])('takes the size from the fills of a trade $name', ({ fills, quantity, exits, partial }) => {
  const file = parse({ ...ENTRY, fills_json: fills });
  expect(file.partial).toBe(partial);
  expect(file.trades[0]?.trade.quantity).toBe(quantity);
  expect(file.trades[0]?.trade.exits).toHaveLength(exits);
});

it.each([
  { name: 'a micro', change: { pnl: 30 }, symbol: 'MES' }, // 2 points * 5 * 3 contracts
  { name: 'the full size', change: { pnl: 300 }, symbol: 'ES' },
  // Entered at 5000, 5000 and 5000.25.
  { name: 'a micro with a rounded average price', change: { entry_price: 5000.08, pnl: 28.75 }, symbol: 'MES' },
  { name: 'the full size with a rounded average price', change: { entry_price: 5000.08, pnl: 287.5 }, symbol: 'ES' },
  {
    name: 'a micro that gained a tick, without fills',
    change: { symbol_raw: 'CLZ24.NYMEX', entry_price: 70.01, exit_price: 70.02, qty: 1, pnl: 1 },
    symbol: 'MCL',
  },
  {
    // Its average gain of 0.67 ticks is lost in the rounding.
    name: 'a micro whose fills alone tell it',
    change: {
      symbol_raw: 'CLZ24.NYMEX',
      entry_price: 70.01,
      exit_price: 70.02,
      pnl: 2,
      fills_json: [
        ...[70, 70.01, 70.02].map((price) => ({ ...fill('BUY', 1), price })),
        ...[70.02, 70.02, 70.01].map((price) => ({ ...fill('SELL', 1), price })),
      ],
    },
    symbol: 'MCL',
  },
])('tells by its P&L what was traded under the full-size symbol: $name', ({ change, symbol }) => {
  expect(parse({ ...ENTRY, ...change }).trades[0]?.trade.symbol).toBe(symbol);
});

// For a long from 5000, a stop at 4990 is a loss and 5010 is not. A price written as text is
// dropped, not converted.
it('keeps a stop only on the losing side', () => {
  const stops = [4990, 5010, '4990'].map((stop_price) => parse({ ...ENTRY, stop_price }).trades[0]?.trade.stopPrice);
  expect(stops).toEqual([4990, null, null]);
});

// Each change spoils one thing in an otherwise good entry. The untouched one at the end shows that
// skipping doesn't stop the reading, and `[{}]` demands that exactly one trade is left.
it('skips what is no finished trade', () => {
  const unfit = [
    { is_missed: true },
    { is_closed: 0 },
    { direction: 'FLAT' },
    { entry_price: null },
    { exit_price: '5002' },
    { qty: 0 },
    { qty: -3 },
    { open_datetime: 'fill 1' },
    { close_datetime: '2024-13-01T09:40:00' },
    { close_datetime: '9999-01-01T09:40:00' },
    { close_datetime: undefined },
    { account: null },
    { pnl: 1e308 },
    { mae: -1e308 },
    { fills_json: [{ ...fill('SELL', 3), price: 1e308 }] },
  ];
  const file = parse(...unfit.map((change) => ({ ...ENTRY, ...change })), ENTRY);
  expect(file).toMatchObject({ skipped: unfit.length, trades: [{}] });
});

// `toThrow` with a text looks for it anywhere in the message, so a distinctive part is enough. The
// last case has the right format name, but its trades are no list.
it.each([
  { text: '{', message: "This file isn't valid JSON." },
  { text: '{"format":"other","trades":[]}', message: 'trades_export.json' },
  { text: '{"format":"kestrune-journal-export","trades":[]}', message: 'Settings → Backup' },
  { text: '{"format":"qvd-journal-export","trades":{}}', message: 'trades_export.json' },
])('refuses $text', ({ text, message }) => expect(() => parseJournalJson(text)).toThrow(message));
