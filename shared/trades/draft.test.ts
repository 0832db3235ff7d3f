import { describe, expect, it } from 'vitest';
import {
  buildCoreFields,
  changesCoreFields,
  coreFieldsOf,
  correctedFields,
  draftOf,
  draftProblems,
  isTradeDraft,
  symbolOf,
  type TradeDraft,
  validTime,
} from './draft';
import type { StoredTrade } from './trade';

const draft = (changes: Partial<TradeDraft> = {}): TradeDraft => ({
  account: 'Sim1',
  symbol: 'MESU6',
  direction: 'long',
  entryTime: '2026-06-10T09:30:00',
  entryPrice: 5000,
  exits: [{ quantity: 1, price: 5001, time: '2026-06-10T09:40:00' }],
  grossPnl: null,
  maxOpenProfit: null,
  maxOpenLoss: null,
  ...changes,
});
const exit = (changes: object) => [{ quantity: 1, price: 5001, time: '2026-06-10T09:40:00', ...changes }];

it('reads typed symbols', () => {
  expect(symbolOf(' mesu6 ')).toEqual({ symbol: 'MES', contract: 'MESU6', known: true });
  expect(symbolOf('MES')).toEqual({ symbol: 'MES', contract: 'MES', known: true });
  expect(symbolOf('xyz')).toEqual({ symbol: 'XYZ', contract: 'XYZ', known: false });
});

it.each([
  ['2026-06-10T09:30', true],
  ['2026-06-10T09:30:15.250', true],
  ['2026-06-10T24:00', false],
  ['2026-13-10T09:30', false],
  ['2026-02-31T09:30', false],
  ['2026-06-10Tinvalid', false],
  ['2026-06-10T09:30:15Z', false],
])('%s is a time: %s', (text, valid) => expect(validTime(text)).toBe(valid));

describe('draftProblems', () => {
  it.each<[string, Partial<TradeDraft>, object]>([
    ['nothing', { entryTime: '2026-06-10T09:30', account: 'a'.repeat(200) }, {}],
    ['a blank account', { account: ' ' }, { account: 'Choose or type an account.' }],
    ['a long account', { account: 'a'.repeat(201) }, { account: 'Keep the account name under 200 characters.' }],
    ['a blank symbol', { symbol: '' }, { symbol: 'Type the symbol, e.g. MES or MESU6.' }],
    ['no entry price', { entryPrice: Number.NaN }, { entryPrice: 'Enter the entry price.' }],
    ['no exit', { exits: [] }, { exits: 'Add at least one exit.' }],
    [
      'an exit without quantity',
      { exits: exit({ quantity: 0, price: 0 }) },
      { exits: 'Each exit needs a quantity above zero.' },
    ],
    [
      'an early exit',
      { exits: exit({ time: '2026-06-10T09:29:59' }) },
      { exits: "An exit can't be before the entry." },
    ],
    [
      'a year typed as "26"',
      { entryTime: '0026-06-10T09:30:00' },
      { entryTime: 'Enter the date and time you entered.' },
    ],
    [
      'an exit after tomorrow',
      { exits: exit({ time: '2026-06-12T09:40:00' }) },
      { exits: 'Each exit needs a date and time.' },
    ],
    [
      'an unknown symbol without a result',
      { symbol: 'XYZ' },
      { grossPnl: "This symbol's contract size isn't known, so type the P&L before commissions." },
    ],
    ['a positive MAE', { maxOpenLoss: 5 }, { maxOpenLoss: 'Enter zero or a negative amount, or leave empty.' }],
    ['an unreadable MFE', { maxOpenProfit: Number.NaN }, { maxOpenProfit: 'Enter zero or more, or leave empty.' }],
  ])('%s', (_name, changes, problems) => expect(draftProblems(draft(changes), '2026-06-11')).toEqual(problems));
});

it('refuses drafts of the wrong shape', () => {
  expect(isTradeDraft(draft())).toBe(true);
  expect(isTradeDraft(draft({ symbol: 'M'.repeat(41) }))).toBe(false);
  expect(isTradeDraft(draft({ exits: Array(101).fill(exit({})[0]) }))).toBe(false);
  expect(isTradeDraft(draft({ entryPrice: Number.NaN }))).toBe(false);
});

describe('buildCoreFields', () => {
  it('sorts the exits and works out price, quantity and result', () => {
    const exits = [
      { quantity: 1, price: 5004, time: '2026-06-10T10:00:00' },
      { quantity: 2, price: 4999, time: '2026-06-10T09:40:00' },
    ];
    expect(buildCoreFields(draft({ account: ' Sim1 ', exits, grossPnl: 999, maxOpenLoss: -3 }))).toEqual({
      account: 'Sim1',
      symbol: 'MES',
      contract: 'MESU6',
      direction: 'long',
      entryTime: '2026-06-10T09:30:00',
      exitTime: '2026-06-10T10:00:00',
      quantity: 3,
      entryPrice: 5000,
      exitPrice: 5000.666667, // (5004 + 2 x 4999) / 3
      exits: [exits[1], exits[0]],
      grossPnl: 10, // 16 ticks x $1.25 - 4 ticks x $1.25 x 2
      maxOpenProfit: 10,
      maxOpenLoss: -3,
    });
  });

  it('takes the typed result of an unknown symbol, and never an MAE above it', () => {
    const { grossPnl, maxOpenProfit, maxOpenLoss } = buildCoreFields(
      draft({ symbol: 'XYZ', grossPnl: -20.004, maxOpenLoss: -5 }),
    );
    expect({ grossPnl, maxOpenProfit, maxOpenLoss }).toEqual({ grossPnl: -20, maxOpenProfit: 0, maxOpenLoss: -20 });
  });

  it.each([
    { symbol: 'ESU6', entryPrice: 5000.083333, prices: [5001, 5002, 5003.25], gross: 300 }, // (1 + 2 + 3.25 - 0.25) x $50
    { symbol: '6EU6', entryPrice: 1.085016667, prices: [1.086, 1.086, 1.086], gross: 368.75 }, // 59 ticks x $6.25
  ])('rounds the result of $symbol once, not at each exit', ({ symbol, entryPrice, prices, gross }) => {
    const exits = prices.flatMap((price) => exit({ price }));
    expect(buildCoreFields(draft({ symbol, entryPrice, exits })).grossPnl).toBe(gross);
  });

  it('keeps an exit of the yen on its tick', () => {
    const exits = exit({ price: 0.0067125 });
    expect(buildCoreFields(draft({ symbol: '6JU6', entryPrice: 0.0067, exits })).exitPrice).toBe(0.0067125);
  });
});

describe('editing a stored trade', () => {
  const stored = {
    ...buildCoreFields(draft({ symbol: 'ESU6' })),
    grossPnl: 49.5,
    importedMaxOpenProfit: 60,
    importedMaxOpenLoss: -10,
    maxOpenProfit: 75,
    maxOpenLoss: -20,
  } as StoredTrade;

  it('is no edit when nothing was changed, whatever the file said about the result', () => {
    const opened = draftOf(stored);
    expect(changesCoreFields(stored, opened, draftOf(stored))).toBe(false);
    expect(changesCoreFields(stored, opened, { ...opened, exits: exit({ price: 5001.25 }) })).toBe(true);
  });

  it.each<[string, Partial<TradeDraft>, number]>([
    ['another account', { account: 'Live' }, 49.5],
    ['another exit time', { exits: exit({ time: '2026-06-10T09:41:00' }) }, 49.5],
    ['another exit price', { exits: exit({ price: 5002 }) }, 100],
    ['another side', { direction: 'short' }, -50],
  ])('keeps the file’s result unless it hangs on what was corrected: %s', (_name, changes, gross) => {
    expect(correctedFields(stored, { ...draftOf(stored), ...changes }).grossPnl).toBe(gross);
  });

  it('takes a corrected result of an unknown symbol', () => {
    const unknown = { ...stored, symbol: 'XYZ', contract: 'XYZ' };
    expect(correctedFields(unknown, { ...draftOf(unknown), grossPnl: 70 }).grossPnl).toBe(70);
  });

  it('starts from the open profit and loss that the trade came with', () => {
    expect(draftOf(stored)).toMatchObject({ maxOpenProfit: 60, maxOpenLoss: -10 });
    expect(coreFieldsOf(stored)).toMatchObject({ maxOpenProfit: 60, maxOpenLoss: -10 });
  });

  it('keeps a micro that was reported under the full-size contract a micro', () => {
    const opened = draftOf({ ...stored, symbol: 'MES' });
    expect(opened.symbol).toBe('MESU6');
    expect(correctedFields({ ...stored, symbol: 'MES' }, { ...opened, account: 'Live' }).contract).toBe('ESU6');
    expect(buildCoreFields({ ...opened, exits: exit({ price: 5002 }) }).grossPnl).toBe(10);
  });

  it('makes one exit of a trade that has none listed', () => {
    expect(draftOf({ ...stored, exits: [] }).exits).toEqual(exit({}));
  });
});
