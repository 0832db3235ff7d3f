import { describe, expect, it } from 'vitest';
import { SierraImportError } from './sierraImportError';
import { looksLikeTradesList, parseSierraTradesList } from './tradesList';

/**
 * `Account` stands last on purpose for the cut-off case below: text cut within the last cell still
 * has its full number of cells.
 */
const COLUMNS = [
  'Symbol',
  'Trade Type',
  'Entry DateTime',
  'Exit DateTime',
  'Entry Price',
  'Exit Price',
  'Trade Quantity',
  'Profit/Loss (C)',
  'FlatToFlat Max Open Profit (C)',
  'FlatToFlat Max Open Loss (C)',
  'Commission (C)',
  'Note',
  'Account',
];

type Row = Record<string, string | undefined>;

/** One ES contract bought at 5000 and sold at 5001: 4 ticks, 50 dollars. */
const ROW: Row = {
  Symbol: 'ESZ5.CME',
  'Trade Type': 'Long',
  'Entry DateTime': '2025-03-04 09:30:00',
  'Exit DateTime': '2025-03-04 09:35:00',
  'Entry Price': '5000',
  'Exit Price': '5001',
  'Trade Quantity': '1',
  'Profit/Loss (C)': '50 F',
  'FlatToFlat Max Open Profit (C)': '75 F',
  'FlatToFlat Max Open Loss (C)': '-25 F',
  'Commission (C)': '-4.5',
  Note: '',
  Account: 'Sim1',
};

/**
 * Cells a row doesn't name come from `ROW`, and columns unknown to both are left empty. The empty
 * last item ends the text with a line end, which the reader takes as a sign that the last row is
 * whole.
 */
function list(rows: Row[], columns = COLUMNS, lineEnd = '\r\n'): string {
  // Trimmed so that a header padded with spaces still finds its cell.
  const lines = rows.map((row) => columns.map((column) => ({ ...ROW, ...row })[column.trim()] ?? '').join('\t'));
  return [columns.join('\t'), ...lines, ''].join(lineEnd);
}

/**
 * Position marks go in with the clock, as in "09:30:00 BP". An empty exit stays empty, without the
 * day, and so stands for a position that is still open.
 */
const at = (entry: string, exit: string) => ({
  'Entry DateTime': `2025-03-04 ${entry}`,
  'Exit DateTime': exit && `2025-03-04 ${exit}`,
});

describe('parseSierraTradesList', () => {
  it('reads one trade per row of a list without position marks', () => {
    const { trades, ...rest } = parseSierraTradesList(list([{}]));
    // Compares everything but the trades exactly, so a new field in the result has to be added
    // here.
    expect(rest).toEqual({ openPositionsSkipped: 0, damagedSkipped: 0, warnings: [], isCutOff: false });
    // `isSim` is false although the account is called Sim1: it comes from the symbol, not from the
    // account. The commission of -4.5 is stored without its sign.
    expect(trades).toEqual([
      {
        platform: 'sierra-chart',
        account: 'Sim1',
        symbol: 'ES',
        contract: 'ESZ5',
        isSim: false,
        direction: 'long',
        entryTime: '2025-03-04T09:30:00',
        exitTime: '2025-03-04T09:35:00',
        quantity: 1,
        entryPrice: 5000,
        keyPrice: 5000,
        exitPrice: 5001,
        exits: [{ quantity: 1, price: 5001, time: '2025-03-04T09:35:00' }],
        grossPnl: 50,
        commission: 4.5,
        maxOpenProfit: 75,
        maxOpenLoss: -25,
        stopPrice: null,
        note: '',
      },
    ]);
  });

  it('reads the same trades whatever the line ends, the byte-order mark and the order of columns', () => {
    const expected = parseSierraTradesList(list([{}, at('10:00:00', '10:01:00')]));
    // The unknown column comes first and the known ones are reversed, so a reader that went by
    // position would take the wrong cells.
    const mixed = ['Extra', ...COLUMNS.map((name) => ` ${name} `).reverse()];
    const rows = [{}, at('10:00:00', '10:01:00')];
    expect(parseSierraTradesList(`\uFEFF${list(rows, mixed, '\n')}`)).toEqual(expected);
  });

  it('joins the rows of a position from its beginning to its end', () => {
    const { trades } = parseSierraTradesList(
      list([
        {
          ...at('09:30:00.125  BP', '09:35:00'),
          'Trade Quantity': '2',
          'Profit/Loss (C)': '100',
          Note: '4990.25|Breakout',
        },
        { ...at('09:31:00', '09:36:00'), 'Entry Price': '5003', 'Exit Price': '5002', 'Profit/Loss (C)': '-50' },
        {
          ...at('09:30:00.125', '09:37:00 EP'),
          'Exit Price': '5004',
          'Profit/Loss (C)': '1,000.00 F',
          'FlatToFlat Max Open Profit (C)': '1,234.50 F',
          Note: '4990.25|Breakout',
        },
        at('11:00:00 BP', '11:01:00 EP'),
      ]),
    );
    // The first three rows run from BP to EP and make one trade; the fourth has both marks and
    // makes its own. The second row has no mark and a later entry, yet belongs to the position
    // that is open for its account and contract.
    expect(trades).toHaveLength(2);
    // The P&L is 100 - 50 + 1000 = 1050 and the commission 3 x 4.5 = 13.5. The open profit comes
    // from the last row alone, and the note that stands twice is kept once.
    expect(trades[0]).toMatchObject({
      entryTime: '2025-03-04T09:30:00.125',
      exitTime: '2025-03-04T09:37:00',
      quantity: 4,
      entryPrice: 5000.75, // (2 x 5000 + 5003 + 5000) / 4
      exitPrice: 5002, // (2 x 5001 + 5002 + 5004) / 4
      grossPnl: 1050,
      commission: 13.5,
      maxOpenProfit: 1234.5,
      stopPrice: 4990.25,
      note: '4990.25|Breakout',
    });
    expect(trades[0]?.exits.map((exit) => exit.price)).toEqual([5001, 5002, 5004]);
  });

  it.each([
    { name: 'another account', next: { Account: 'Sim2' }, trades: 2 },
    { name: 'another contract month', next: { Symbol: 'ESH6.CME' }, trades: 2 },
    { name: 'the same contract marked as simulated', next: { Symbol: '[Sim]ESZ5.CME' }, trades: 1 },
  ])('with position marks, $name makes $trades trades', ({ next, trades }) => {
    // The second row has no BP. It joins the first only if account and contract agree; otherwise
    // it starts a position of its own. The [Sim] prefix isn't part of the contract, so that row
    // still joins.
    const rows = [at('09:30:00 BP', '09:31:00'), { ...at('09:30:00', '09:32:00 EP'), ...next }];
    expect(parseSierraTradesList(list(rows)).trades).toHaveLength(trades);
  });

  it('joins the rows of copied positions that stand in the order of time, but of a cut-off file only whole ones', () => {
    // Gives all three first rows, then all three last rows, so each position has rows of other
    // accounts between its own.
    const rows = [at('09:30:00 BP', '09:31:00'), at('09:30:00', '09:32:00 EP')].flatMap((row) =>
      ['Sim1', 'Sim2', 'Sim3'].map((Account) => ({ ...row, Account })),
    );
    const text = list(rows);
    const read = (part: string) => parseSierraTradesList(part).trades.map((trade) => [trade.account, trade.quantity]);
    expect(read(text)).toEqual([
      ['Sim1', 2],
      ['Sim2', 2],
      ['Sim3', 2],
    ]);
    // The cut falls just before the account name in the fifth row, which leaves an empty account.
    // As every known name begins with empty text, the row counts as cut off and is dropped. Sim2
    // and Sim3 then lack their EP and are left out; only Sim1 is whole.
    expect(read(text.slice(0, text.lastIndexOf('Sim2')))).toEqual([['Sim1', 2]]);
  });

  it('leaves out a position that is still open, once', () => {
    // The second row has no exit, so its whole position is open, including the exit in the first
    // row. Two rows still count as one position, and the next BP starts afresh.
    const open = [at('09:30:00 BP', '09:31:00'), at('09:30:00', ''), at('10:00:00 BP', '10:01:00 EP')];
    expect(parseSierraTradesList(list(open))).toMatchObject({ openPositionsSkipped: 1, trades: [{ quantity: 1 }] });
  });

  it('leaves out positions with an impossible day or size, and says so', () => {
    // The second row is sound but goes with its position, so five rows make three damaged
    // positions. February 31 passes the time pattern, which allows 31 days in any month, and is
    // caught only by the check of the trading day.
    const rows = [
      { ...at('09:30:00 BP', '09:31:00'), 'Trade Quantity': '0' },
      at('09:30:00', '09:32:00 EP'),
      { 'Entry DateTime': '2025-02-28 09:30:00 BP', 'Exit DateTime': '2025-02-31 09:30:00 EP' },
      { 'Entry DateTime': '9999-01-02 09:30:00 BP', 'Exit DateTime': '9999-01-02 09:30:00 EP' },
      at('10:00:00 BP', '10:01:00 EP'),
    ];
    expect(parseSierraTradesList(list(rows))).toMatchObject({
      trades: [{ entryTime: '2025-03-04T10:00:00' }],
      damagedSkipped: 3,
      warnings: [
        "Line 2: the quantity 0 isn't above zero. The position was left out.",
        'Line 4: nothing can be traded on 2025-02-31. The position was left out.',
        'Line 5: nothing can be traded on 9999-01-02. The position was left out.',
      ],
    });
  });

  it('keeps prices of contracts whose tick has more than six decimals', () => {
    // The move is 0.0000005, a single tick worth 6.25. Six decimals couldn't hold the entry price,
    // and the P&L check would then warn.
    const yen = {
      Symbol: '6JZ5.CME',
      'Entry Price': '0.0067125',
      'Exit Price': '0.0067130',
      'Profit/Loss (C)': '6.25',
    };
    expect(parseSierraTradesList(list([yen]))).toMatchObject({
      trades: [{ entryPrice: 0.0067125, exitPrice: 0.006713 }],
      warnings: [],
    });
  });

  it('records a micro that came in under its full-size symbol', () => {
    // One point of ES is 50 dollars, so a result of 5 fits the micro, a tenth of the size. There
    // is no warning, since a micro match skips the P&L check.
    expect(parseSierraTradesList(list([{ 'Profit/Loss (C)': '5' }]))).toMatchObject({
      trades: [{ symbol: 'MES', contract: 'ESZ5', reportedSymbol: 'ES', grossPnl: 5 }],
      warnings: [],
    });
  });

  it.each([
    { name: 'micros alone', others: ['5'], symbol: 'MES' },
    { name: 'both sizes', others: ['5', '50'], symbol: 'ES' },
    { name: 'nothing else', others: [], symbol: 'ES' },
  ])('takes a trade without a result for what the account trades: $name', ({ others, symbol }) => {
    // A result of 0 fits either size, so the trade itself can't tell. The account's other trades
    // decide, and only when all of them are micros. The last row has an account to itself and
    // stays ES.
    const flat = { 'Exit Price': '5000', 'Profit/Loss (C)': '0' };
    const rows = [flat, ...others.map((pnl) => ({ 'Profit/Loss (C)': pnl })), { ...flat, Account: 'Other' }];
    const { trades } = parseSierraTradesList(list(rows));
    expect([trades[0]?.symbol, trades.at(-1)?.symbol]).toEqual([symbol, 'ES']);
  });

  it('takes a trade without a result for the full size where the list names the micros as such', () => {
    const flat = { 'Exit Price': '5000', 'Profit/Loss (C)': '0' };
    const text = list([flat, { Symbol: 'MESZ5.CME', 'Profit/Loss (C)': '5' }]);
    // The list has a row under MES itself, so ES there means the full size, even though the
    // callback answers MES.
    const { trades } = parseSierraTradesList(text, undefined, () => ['MES']);
    expect(trades.map(({ symbol }) => symbol)).toEqual(['ES', 'MES']);
  });

  it.each([
    { name: 'a cent apart', row: { 'Profit/Loss (C)': '50.01' }, warnings: [] },
    {
      name: 'another P&L than the contract table',
      row: { 'Profit/Loss (C)': '1,050.05' },
      warnings: [
        "Line 2: Sierra Chart reports P&L 1050.05 but the ES contract specs give 50.00. Using Sierra Chart's value.",
      ],
    },
    {
      name: 'an unknown product',
      row: { Symbol: 'XYZZ5.CME' },
      warnings: ['Line 2: unknown product "XYZZ5". P&L is taken from the file; ticks can\'t be calculated.'],
    },
  ])('warns where it should: $name', ({ row, warnings }) => {
    // One row may be a cent off, so 50.01 against 50.00 passes.
    expect(parseSierraTradesList(list([row])).warnings).toEqual(warnings);
  });

  it('takes the rounded results of a bond for what they are', () => {
    // One tick of 15.625 each.
    const tick = { Symbol: 'ZNZ5.CBOT', 'Entry Price': '112', 'Exit Price': '112.015625', 'Profit/Loss (C)': '15.62' };
    // Each row reports 15.62 for 15.625. Together that is 31.24 against 31.25, within the cent
    // allowed for each row.
    const rows = [at('09:30:00 BP', '09:31:00'), at('09:30:00', '09:32:00 EP')].map((row) => ({ ...tick, ...row }));
    expect(parseSierraTradesList(list(rows))).toMatchObject({ trades: [{ grossPnl: 31.24 }], warnings: [] });
  });

  it.each([
    { name: 'a stop below a long', row: { Note: '4990.25|Breakout' }, stop: 4990.25 },
    { name: 'the same price on a short', row: { Note: '4990.25|Breakout', 'Trade Type': 'Short' }, stop: null },
    { name: 'a price above a long', row: { Note: '5010' }, stop: null },
    { name: 'words before the price', row: { Note: 'stop 4990' }, stop: null },
  ])('reads the stop from the order note: $name', ({ row, stop }) => {
    // A price counts as a stop only where it would limit a loss: 4990.25 lies below the entry of
    // 5000, which suits a long but not a short. The note must also begin with the price.
    expect(parseSierraTradesList(list([row])).trades[0]?.stopPrice).toBe(stop);
  });

  const timeProblem = (cell: string) =>
    `Line 3: date "${cell}" isn't in the expected format (YYYY-MM-DD HH:MM:SS). In Sierra Chart, set Global Settings → General Settings → Date Format to YYYY-MM-DD and export again.`;
  // The case with both an empty entry time and an unknown trade type expects the message about the
  // time, which pins the order in which cells are read. The last case, 1e308, is a valid number
  // that is refused only once the trade is built.
  it.each([
    { row: { 'Entry DateTime': '2025/03/04 09:30:00' }, message: timeProblem('2025/03/04 09:30:00') },
    { row: { 'Exit DateTime': '2025-25-03 09:30:00' }, message: timeProblem('2025-25-03 09:30:00') },
    { row: { 'Entry DateTime': '', 'Trade Type': 'Both' }, message: timeProblem('') },
    { row: { 'Trade Type': 'long' }, message: 'Line 3: unknown trade type "long".' },
    { row: { 'Trade Quantity': '12abc' }, message: 'Line 3: Trade Quantity "12abc" isn\'t a number.' },
    { row: { 'Profit/Loss (C)': '0x10' }, message: 'Line 3: Profit/Loss "0x10" isn\'t a number.' },
    {
      // Within a moment: a pattern that tries every way to part the digits takes half a minute.
      row: { 'Entry Price': `${'1'.repeat(200_000)}x` },
      message: `Line 3: Entry Price "${'1'.repeat(60)}…" isn't a number.`,
    },
    { row: { 'Commission (C)': 'Infinity' }, message: 'Line 3: Commission "Infinity" isn\'t a number.' },
    { row: { 'Profit/Loss (C)': '1e308' }, message: "Line 3: the trade's prices and amounts are too large." },
  ])('refuses the whole file: $message', ({ row, message }) => {
    expect(() => parseSierraTradesList(list([{}, row]))).toThrow(new SierraImportError(message));
  });

  // Missing names are listed in the reader's own order. The advice on the format is added only
  // when the currency column is missing but another "Profit/Loss (" column is there, as in the
  // second case.
  it.each([
    { columns: COLUMNS.filter((name) => name !== 'Account' && name !== 'Note'), message: 'Note, Account.' },
    {
      columns: COLUMNS.map((name) => name.replace(/^(Profit|FlatToFlat)(.*)\(C\)$/, '$1$2(T)')),
      message:
        "Profit/Loss (C), FlatToFlat Max Open Profit (C), FlatToFlat Max Open Loss (C). In Sierra Chart, set the Trade Activity Log's Profit/Loss Format to Currency Value and export again.",
    },
  ])('names the columns that a file lacks: $message', ({ columns, message }) => {
    expect(() => parseSierraTradesList(list([{}], columns))).toThrow(
      new SierraImportError(
        `This file doesn't look like a Sierra Chart Trades list export. Missing columns: ${message}`,
      ),
    );
  });
});

// Only the first line counts, so a header on the second line isn't found. The second text has no
// line end and is taken whole; trimming the names removes the byte-order mark as well as the
// spaces.
it.each([
  { text: list([]), expected: true },
  { text: '\uFEFFSymbol\tTrade Type\tEntry DateTime\t Exit DateTime ', expected: true },
  { text: 'Notes of the day\r\nSymbol\tTrade Type\tEntry DateTime\tExit DateTime', expected: false },
  { text: '', expected: false },
])('tells a Trades list from other text ($expected)', ({ text, expected }) => {
  expect(looksLikeTradesList(text)).toBe(expected);
});
