/*
 * Feeds small fills files, written as JSON lines, through the parser and `tradesFromStudy`, and
 * checks which trades come out and with what figures. A fill carries the position it left behind,
 * and the cases turn on how the chain of those positions is followed from flat to flat. Fills and
 * brackets meet through account, symbol and order number. Apart from the test that reads line by
 * line, each case reads its file in one call with no moment given, so no trade is left waiting.
 */
import { expect, it } from 'vitest';
import { parseStudyFile } from './studyFile';
import { noFills, tradesFromStudy } from './studyTrades';

/** A fill line of ES; the minute serves as its time and order id. */
function fill(minute: number, side: 'buy' | 'sell', qty: number, price: number, position: number, more = {}): string {
  // Two digits keep the timestamp valid for minutes below 10; minutes must stay under 60.
  const time = `2025-03-04T15:${String(minute).padStart(2, '0')}:00.250Z`;
  // Calls with the same minute make fills of one order, which is how an order filled in parts is
  // written here.
  const order = { v: 1, kind: 'fill', symbol: 'ESH25.CME', account: 'Sim1', order: minute };
  // `more` is spread last, so a case can replace any field, even the time or the symbol.
  return JSON.stringify({ ...order, time, side, qty, price, position, ...more });
}

const tradesOf = (...lines: string[]) => tradesFromStudy(parseStudyFile(lines.join('\r\n')), 'America/Chicago');

it('builds a trade with its P&L from the contract table and its times on the platform clock', () => {
  // Order 30 is the order of the first entry; under another number the bracket would not be found
  // for the trade.
  const bracket = { v: 1, kind: 'bracket', symbol: 'ESH25.CME', account: 'Sim1', order: 30, stop: 4990, target: null };
  // The second bracket's stop, 4990, wins over 4980, and also over the 4985 in the note, which is
  // consulted only when no bracket gave a stop. The exit price is (5002 + 4999) / 2 = 5000.5.
  const { trades } = tradesOf(
    JSON.stringify({ ...bracket, stop: 4980 }),
    JSON.stringify(bracket),
    fill(30, 'buy', 2, 5000, 2, { sim: true, exec: 'e1', note: '4985|Setup=Pullback' }),
    fill(31, 'sell', 1, 5002, 1),
    fill(32, 'sell', 1, 4999, 0, { note: 'Out' }),
  );
  expect(trades).toEqual([
    {
      platform: 'sierra-chart',
      sourceId: '30|e1',
      account: 'Sim1',
      symbol: 'ES',
      contract: 'ESH25',
      isSim: true,
      direction: 'long',
      entryTime: '2025-03-04T09:30:00.250',
      exitTime: '2025-03-04T09:32:00.250',
      quantity: 2,
      entryPrice: 5000,
      exitPrice: 5000.5,
      exits: [
        { quantity: 1, price: 5002, time: '2025-03-04T09:31:00.250' },
        { quantity: 1, price: 4999, time: '2025-03-04T09:32:00.250' },
      ],
      moments: [30, 31, 32].map((minute) => Date.parse(`2025-03-04T15:${minute}:00.250Z`)),
      grossPnl: 50, // 8 ticks up and 4 down at 12.50
      commission: 0,
      maxOpenProfit: 50,
      maxOpenLoss: 0,
      stopPrice: 4990,
      targetPrice: null,
      note: '4985|Setup=Pullback; Out',
    },
  ]);
});

// In the reversal, 3 are sold at a position of 1: one closes the long, and the other 2 open a
// short at 5001. Where an exit is missing, the second buy of 1 ends at position 1, so it started
// from flat; the open long is dropped and 5010 becomes the entry. The two executions average (5000
// + 5002) / 2 = 5001.
it.each([
  { name: 'a short', lines: [fill(1, 'sell', 1, 5000, -1), fill(2, 'buy', 1, 4999, 0)], trades: ['short 1 @ 5000'] },
  {
    name: 'a reversal',
    lines: [fill(1, 'buy', 1, 5000, 1), fill(2, 'sell', 3, 5001, -2), fill(3, 'buy', 2, 5002, 0)],
    trades: ['long 1 @ 5000', 'short 2 @ 5001'],
  },
  {
    name: 'fills out of order',
    lines: [fill(2, 'sell', 1, 5001, 0), fill(1, 'buy', 1, 5000, 1)],
    trades: ['long 1 @ 5000'],
  },
  {
    name: 'a clock set back between entry and exit',
    lines: [
      fill(1, 'buy', 1, 5000, 1),
      fill(3, 'sell', 1, 5001, 0),
      fill(5, 'sell', 2, 5002, -2),
      fill(4, 'buy', 2, 5003, 0),
    ],
    trades: ['long 1 @ 5000', 'short 2 @ 5002'],
  },
  {
    name: 'a replay left in an open position and begun anew, earlier',
    lines: [
      fill(30, 'sell', 1, 6004, -1, { sim: true }),
      fill(20, 'sell', 1, 6025, -1, { sim: true }),
      fill(35, 'buy', 1, 6003, 0, { sim: true }),
    ],
    trades: ['short 1 @ 6025'],
  },
  {
    name: 'a fill written twice',
    lines: [fill(1, 'buy', 1, 5000, 1), fill(1, 'buy', 1, 5000, 1), fill(2, 'sell', 1, 5001, 0)],
    trades: ['long 1 @ 5000'],
  },
  {
    name: 'two executions that look alike',
    lines: [
      fill(1, 'buy', 1, 5000, 1, { exec: 'a' }),
      fill(1, 'buy', 1, 5002, 2, { exec: 'b' }),
      fill(2, 'sell', 2, 5001, 0),
    ],
    trades: ['long 2 @ 5001'],
  },
  {
    name: 'a position from before the file',
    lines: [
      fill(1, 'buy', 1, 5000, 2),
      fill(2, 'sell', 2, 5001, 0),
      fill(3, 'buy', 1, 5002, 1),
      fill(4, 'sell', 1, 5003, 0),
    ],
    trades: ['long 1 @ 5002'],
  },
  {
    name: 'a missing exit before a new entry',
    lines: [fill(1, 'buy', 1, 5000, 1), fill(2, 'buy', 1, 5010, 1), fill(3, 'sell', 1, 5012, 0)],
    trades: ['long 1 @ 5010'],
  },
  {
    name: 'a missing exit before a trade on the other side',
    lines: [fill(1, 'buy', 1, 5000, 1), fill(2, 'sell', 1, 5010, -1), fill(3, 'buy', 1, 5008, 0)],
    trades: ['short 1 @ 5010'],
  },
  { name: 'a trade that is still open', lines: [fill(1, 'buy', 1, 5000, 1)], trades: [] },
  {
    name: 'lines that are broken or make no sense',
    lines: [
      '{"v":1,"kind":"fi',
      '',
      '[]',
      fill(1, 'buy', 0, 5000, 1),
      fill(1, 'buy', 1, 5000, 1, { time: 'fill 1' }),
      fill(1, 'buy', 1, 5000, 1, { side: 'long' }),
      fill(2, 'buy', 1, 5004, 1),
      fill(3, 'sell', 1, 5005, 0),
    ],
    trades: ['long 1 @ 5004'],
  },
])('follows the position: $name', ({ lines, trades }) => {
  // The quantity is the sum of the exits, so this short form also shows how a reversing fill was
  // split.
  expect(
    tradesOf(...lines).trades.map((trade) => `${trade.direction} ${trade.quantity} @ ${trade.entryPrice}`),
  ).toEqual(trades);
});

// The expected six count both sides of each reversal: orders 2 and 11 each end one trade and begin
// the next.
it('finds the same trades in bits as in one piece, each once', () => {
  const lines = [
    fill(1, 'buy', 1, 5000, 1),
    fill(2, 'sell', 3, 5001, -2), // a reversal
    fill(4, 'buy', 2, 5002, 0),
    fill(7, 'sell', 1, 5003, 0), // comes before its entry
    fill(6, 'buy', 1, 5000, 1),
    fill(9, 'buy', 1, 5000, 1),
    fill(8, 'sell', 1, 5004, 0), // the clock was set back
    fill(10, 'buy', 1, 5000, 1, { note: 'Setup=Pullback' }),
    fill(11, 'sell', 1, 5001, 0, { exec: 'a', note: 'Setup=Breakout' }), // a reversal in two parts
    fill(11, 'sell', 1, 5001, -1, { exec: 'b', note: 'Setup=Breakout' }),
    fill(12, 'buy', 1, 5002, 0),
  ];
  // One shared state takes the place of rereading: it remembers fills already seen, unfinished
  // positions and the part of a reversal that is still open.
  const read = noFills();
  // A moment of 0 lies before the end of the wait. The first part of order 11 closes the long with
  // a note of its own, so the trade is held until the second part shows that the order turned the
  // position. Finished at once, it would carry the Breakout note too and differ from the whole
  // file's result.
  const trades = lines.flatMap((line) => tradesFromStudy(parseStudyFile(line), 'America/Chicago', read, 0).trades);
  expect(trades).toHaveLength(6);
  expect(trades).toEqual(tradesOf(...lines).trades);
});

// The note of a closing order is left out when the next fill has the same order number. In parts,
// the position runs 1, 0, -1, -2 under order 2, so both closing parts drop their B. In the last
// case order 3 fills next, so B stays with the first trade.
it.each([
  { name: 'one that turned the position', lines: [fill(2, 'sell', 4, 5001, -2, { note: 'B' })], notes: ['A', 'B'] },
  {
    name: 'one that turned it in several parts',
    lines: [1, 0, -1, -2].map((position) => fill(2, 'sell', 1, 5001, position, { note: 'B' })),
    notes: ['A', 'B'],
  },
  {
    name: 'one that only closed it',
    lines: [fill(2, 'sell', 2, 5001, 0, { note: 'B' }), fill(3, 'sell', 2, 5001, -2, { note: 'C' })],
    notes: ['A; B', 'C'],
  },
])('gives the note of an order to the trade that it was written for: $name', ({ lines, notes }) => {
  // The first fill opens a long of 2, and the last one buys back the short of 2 that each case
  // ends with.
  const { trades } = tradesOf(fill(1, 'buy', 2, 5000, 2, { note: 'A' }), ...lines, fill(4, 'buy', 2, 5002, 0));
  expect(trades.map(({ note }) => note)).toEqual(notes);
});

// The average entry is 63000.25 / 3, or 21000.0833 and so on, which is no whole number of ticks.
// Rounded exit by exit, the second case would give -1.67 - 1.67 + 3.33 = -0.01 instead of 0.
it.each([
  { exits: [[3, 21001]], pnl: 55 }, // 11 ticks x $5
  {
    exits: [
      [1, 21000],
      [1, 21000],
      [1, 21000.25],
    ],
    pnl: 0,
  },
])('loses no cent of a scaled trade to its average entry: $pnl', ({ exits, pnl }) => {
  // Fills are followed by account and symbol, so entries and exits must share this one.
  const nq = { symbol: 'NQH25.CME' };
  let position = 3;
  const lines = exits.map(([qty = 0, price = 0], index) => {
    // Reduced before the fill is made, since a fill states the position after it.
    position -= qty;
    return fill(3 + index, 'sell', qty, price, position, nq);
  });
  const { trades } = tradesOf(fill(1, 'buy', 2, 21000, 2, nq), fill(2, 'buy', 1, 21000.25, 3, nq), ...lines);
  expect(trades).toMatchObject([{ grossPnl: pnl }]);
});

// With the entry at 5000, a stop at 5000 or 5003 no longer tells what was risked, so 4995 or 4990
// is kept. It counts only when no earlier stop exists.
it.each([
  { name: 'a later stop replaces an earlier one', stops: [4980, 4990], expected: 4990 },
  { name: 'one that only keeps a profit does not', stops: [4990, 5003], expected: 4990 },
  { name: 'nor one at the entry', stops: [4990, 5000, 4995, 5000], expected: 4995 },
  { name: 'where there was no other, it stands', stops: [5003], expected: 5003 },
])('takes the stop that tells the risk: $name', ({ stops, expected }) => {
  const bracket = { v: 1, kind: 'bracket', symbol: 'ESH25.CME', account: 'Sim1', order: 1 };
  const moves = stops.map((stop) => JSON.stringify({ ...bracket, stop }));
  // Brackets are collected before the fills are followed, so only their order among themselves
  // matters.
  expect(tradesOf(fill(1, 'buy', 1, 5000, 1), ...moves, fill(2, 'sell', 1, 5003, 0)).trades).toMatchObject([
    { stopPrice: expected },
  ]);
});

it.each([
  { price: 1e300 },
  { qty: 1e300, position: 1e300 },
  { time: '2025-02-31T15:02:00Z' },
  { time: '9999-01-01T15:02:00Z' },
])('leaves out the trade of a fill that cannot be real: %j', (damage) => {
  // The damaged fill has to stay in the chain so that its trade can be recognised and left out.
  // Without it, the sale of 2 would close a long with an entry of only 1.
  const lines = [
    fill(1, 'buy', 1, 5000, 1),
    fill(2, 'buy', 1, 5001, 2, damage),
    fill(3, 'sell', 2, 5002, 0),
    fill(4, 'buy', 1, 5003, 1),
    fill(5, 'sell', 1, 5004, 0),
  ];
  // The trade after the next flat is unaffected, and the damage is counted once per fill.
  expect(tradesOf(...lines)).toMatchObject({ trades: [{ entryPrice: 5003 }], absurdFills: 1 });
});

it('names each contract that it has no tick size for once', () => {
  const other = { symbol: 'XYZH25.CME' };
  // Minutes 1 to 4 make two complete trades of one contract, so a name added per trade would
  // appear twice.
  const lines = [1, 3].flatMap((minute) => [
    fill(minute, 'buy', 1, 9, 1, other),
    fill(minute + 1, 'sell', 1, 9, 0, other),
  ]);
  expect(tradesOf(...lines)).toEqual({ trades: [], unknownProducts: ['XYZH25'], absurdFills: 0, isWaiting: false });
});
