/*
 * Follows typed boxes through `draftFrom` and `tradeEntry` to the problems, risk and overrides
 * that the form shows or saves, without rendering anything. One valid long trade, `typed`, is the
 * base, and the cases change single boxes of it. Stored trades take the way back through `boxesOf`
 * first, so both sides of a comparison have been read from text. The risk settings are shared
 * between cases and are cleared after each.
 */
import { afterEach, describe, expect, it } from 'vitest';
import { testTrade } from '../../../shared/stats/testTrade';
import { buildCoreFields, changesCoreFields } from '../../../shared/trades/draft';
import { DEFAULT_RISK_SETTINGS, setRiskSettings } from '../../../shared/trades/risk';
import type { StoredTrade } from '../../../shared/trades/trade';
import { addExit, boxesOf, draftFrom, emptyBoxes, setEntryDate, type TradeBoxes } from './tradeBoxes';
import { automaticRisk, formProblems, journalChanges, type Stored, tradeEntry } from './tradeEntry';

afterEach(() => setRiskSettings(null));

/**
 * Fixed, because `tradeEntry` checks the draft against the day after it; the real date would make
 * outcomes depend on when the tests run.
 */
const TODAY = '2026-06-10';
/**
 * "Sim1" is left out on purpose of the cases: `accountNamed` hands a name that it doesn't find
 * back as typed.
 */
const ACCOUNTS = [{ name: 'APEX-12345', displayName: 'Main' }];

/**
 * One contract from 5000 to 5100 is 100 points; at 50 a point that makes 5,000, the figure behind
 * the MFE expected further down.
 */
const typed: TradeBoxes = {
  ...emptyBoxes('Sim1', TODAY),
  symbol: 'ESU6',
  entryTime: '9:30',
  entryPrice: '5,000',
  exits: [{ key: 0, quantity: '1', price: '5100', date: TODAY, time: '9:40', followsEntry: true }],
};

const fields = buildCoreFields(draftFrom(typed, ACCOUNTS));
/**
 * The imported values equal the current ones, so nothing counts as overridden unless a case sets
 * the two apart.
 */
const trade = (changes: Partial<StoredTrade> = {}) =>
  testTrade({
    ...fields,
    platform: 'manual',
    importedMaxOpenProfit: fields.maxOpenProfit,
    importedMaxOpenLoss: fields.maxOpenLoss,
    commission: 4,
    importedCommission: 4,
    ...changes,
  });

/**
 * The draft comes from the boxes, as the form's own does. An untouched form then yields an equal
 * draft, which `tradeEntry` lets pass without checks.
 */
const opened = (stored: StoredTrade): Stored => ({ trade: stored, draft: draftFrom(boxesOf(stored), ACCOUNTS) });

const entryOf = (boxes: TradeBoxes, stored?: StoredTrade) =>
  tradeEntry(draftFrom(boxes, ACCOUNTS), stored ? opened(stored) : null, ['Old'], TODAY);

/**
 * Both steps get the same stored trade: `tradeEntry` compares its draft, `formProblems` its
 * imported stop and target.
 */
const judge = (boxes: TradeBoxes, stored?: StoredTrade) => {
  return formProblems(boxes, entryOf(boxes, stored), stored);
};

describe('a new trade', () => {
  // The whole set of problems is compared, so a message at a second box fails the case too.
  // "0026-06-10" marks the date because the time beside it can be read, while "24:00" marks the
  // time. "1.250" is refused as an amount of money, yet "5000.250" passes as a price.
  it.each<[string, Partial<TradeBoxes>, object]>([
    ['nothing', {}, {}],
    ['a deleted account', { account: ' Old ' }, { account: '“Old” is in Settings → Deleted. Restore it from there.' }],
    ['a year typed as "26"', { entryDate: '0026-06-10' }, { entryDate: 'Enter the date and time you entered.' }],
    ['an unreadable time', { entryTime: '24:00' }, { entryTime: 'Write times in 24 hours, as in 14:35:00.' }],
    [
      'a stop above a long entry',
      { stop: '5001' },
      { stop: 'For a long trade, the stop must be below the entry price.' },
    ],
    ['an unreadable target', { target: '5 200' }, { target: 'Enter a price above zero.' }],
    ['no risk', { risk: '0' }, { risk: 'Enter a dollar amount above zero, or leave empty.' }],
    ['a negative commission', { commission: '-1' }, { commission: 'Enter zero or a positive amount.' }],
    ['a decimal comma', { entryPrice: '6000,25' }, { entryPrice: 'Write numbers as in 6,000.25.' }],
    [
      'points that group thousands',
      { risk: '1.250', commission: '1.250', maxOpenProfit: '1.250' },
      {
        risk: 'Write numbers as in 6,000.25.',
        commission: 'Write numbers as in 6,000.25.',
        maxOpenProfit: 'Write numbers as in 6,000.25.',
      },
    ],
    [
      'the decimal comma of an exit',
      { exits: typed.exits.map((exit) => ({ ...exit, price: '5100,25' })) },
      { exits: 'Write numbers as in 6,000.25.' },
    ],
    [
      'a stop above an entry, both with three decimals',
      { entryPrice: '5000.250', stop: '5001.250' },
      { stop: 'For a long trade, the stop must be below the entry price.' },
    ],
    [
      'an unreadable stop of an unfinished trade',
      { entryPrice: '', stop: 'low' },
      { entryPrice: 'Enter the entry price.', stop: 'Enter a price, or leave empty.' },
    ],
  ])('is refused for %s', (_name, changes, problems) => expect(judge({ ...typed, ...changes })).toEqual(problems));

  it('joins the account that the trader knows by another name', () => {
    // "main" matches the display name whatever its case, and the draft gets the platform's name
    // for it.
    expect(draftFrom({ ...typed, account: 'main' }, ACCOUNTS).account).toBe('APEX-12345');
    expect(draftFrom({ ...typed, account: 'Other' }, ACCOUNTS).account).toBe('Other');
  });

  it('takes an MAE with or without its sign', () => {
    const maes = ['40', '-40', '0', ''].map(
      (maxOpenLoss) => draftFrom({ ...typed, maxOpenLoss }, ACCOUNTS).maxOpenLoss,
    );
    // `toEqual` tells 0 from -0, so this also holds `draftFrom` to a plain 0.
    expect(maes).toEqual([-40, -40, 0, null]);
  });
});

it('takes only those exits along to another entry date that had the entry’s', () => {
  const [first] = typed.exits;
  if (!first) throw new Error('No exit');
  const later = { ...first, key: 1, date: '2026-06-11', followsEntry: false };
  // The new exit copies date and `followsEntry` from the last one, here `first`, and takes key 2,
  // one above the highest.
  const there = setEntryDate(addExit({ ...typed, exits: [later, first] }), '2026-06-11');
  expect(there.exits.map((exit) => exit.date)).toEqual(['2026-06-11', '2026-06-11', '2026-06-11']);
  // All three dates were equal before this step, so only the flag can tell them apart: key 1
  // stays, 0 and 2 move back.
  expect(setEntryDate(there, TODAY).exits.map((exit) => [exit.key, exit.date])).toEqual([
    [1, '2026-06-11'],
    [0, TODAY],
    [2, TODAY],
  ]);
});

it('begins another exit on the date of the one above it, and leaves it there', () => {
  // With `followsEntry` false on the last exit, the added one inherits both the 12th and its
  // independence from the entry date.
  const exits = typed.exits.map((exit) => ({ ...exit, date: '2026-06-12', followsEntry: false }));
  const moved = setEntryDate(addExit({ ...typed, exits }), '2026-06-11');
  expect(moved.exits.map(({ date }) => date)).toEqual(['2026-06-12', '2026-06-12']);
});

it.each([
  { name: 'the default without a stop', stop: '', useDefault: 'noStop' as const, expected: 150 },
  { name: 'the default beside a refused stop', stop: '5001', useDefault: 'noStop' as const, expected: 150 },
  { name: 'the stop', stop: '4990', useDefault: 'noStop' as const, expected: 500 }, // 10 points * 50
  { name: 'the default before the stop', stop: '4990', useDefault: 'always' as const, expected: 150 },
])('takes for the initial risk $name', ({ stop, useDefault, expected }) => {
  // Must come before `automaticRisk`, whose result depends on these settings. The refused stop of
  // 5001 counts as none, so the default of 150 applies there.
  setRiskSettings({ ...DEFAULT_RISK_SETTINGS, defaultRisk: 150, useDefault });
  const boxes = { ...typed, stop };
  expect(automaticRisk(boxes, entryOf(boxes))).toBe(expected);
});

describe('a stored trade', () => {
  const edits = (stored: StoredTrade, changes: Partial<TradeBoxes>) =>
    changesCoreFields(stored, opened(stored).draft, draftFrom({ ...boxesOf(stored), ...changes }, ACCOUNTS));

  it('is corrected only by what the trade itself is', () => {
    // A gross result of 4999.5 differs from the 5,000 that the prices give, yet is no correction:
    // for a known symbol `draftFrom` leaves it null.
    const imported = trade({ platform: 'sierra', grossPnl: 4999.5 });
    // Stops are no part of the draft; they are saved as overrides.
    expect(edits(imported, { stop: '4990' })).toBe(false);
    // No account in the list matches "sim1", so it stays as typed and differs from "Sim1". That
    // alone makes this a change, as the next line shows.
    expect(edits(imported, { entryPrice: '5000.00', maxOpenLoss: '-0', account: 'sim1' })).toBe(true);
    // Other spellings of the same values: "5000.00" reads as 5000 and "9:30" as 09:30:00.
    expect(edits(imported, { entryPrice: '5000.00', maxOpenLoss: '-0', entryTime: '9:30' })).toBe(false);
  });

  it('keeps the MFE of a trade typed by hand with its result', () => {
    const boxes = boxesOf(trade());
    expect(boxes).toMatchObject({ maxOpenProfit: '', maxOpenLoss: '' });
    const exits = boxes.exits.map((exit) => ({ ...exit, price: '5010' }));
    // The box stayed empty, so the MFE follows the new exit: 10 points * 50 = 500, not the earlier
    // 5,000.
    expect(buildCoreFields(draftFrom({ ...boxes, exits }, ACCOUNTS)).maxOpenProfit).toBe(500);
    expect(boxesOf(trade({ platform: 'sierra' }))).toMatchObject({ maxOpenProfit: '5000', maxOpenLoss: '0' });
  });

  it('may be what nobody could type, until it is corrected', () => {
    const spread = trade({ platform: 'sierra', entryPrice: -0.25 });
    // A typed risk is outside the draft, which therefore still equals the stored one and skips the
    // price check.
    expect(judge({ ...boxesOf(spread), risk: '100' }, spread)).toEqual({});
    // One changed box of the draft brings back every check, also on the untouched entry price.
    expect(judge({ ...boxesOf(spread), maxOpenProfit: 'much' }, spread)).toMatchObject({
      entryPrice: 'Enter the entry price.',
      maxOpenProfit: 'Enter zero or more, or leave empty.',
    });
  });

  it('keeps an imported stop that no longer fits, and overrides only what differs', () => {
    // A stop of 5050 lies above the long entry at 5000 and would be refused if typed anew; equal
    // to the imported one, it isn't checked.
    const trailed = trade({ stopPrice: 5050, importedStopPrice: 5050, targetPrice: 5200, importedTargetPrice: 5200 });
    const boxes = { ...boxesOf(trailed), target: '5300', commission: '' };
    expect(judge(boxes, trailed)).toEqual({ commission: 'Enter the commission (0 for none).' });
    // "4.00" equals the imported commission of 4, so it needs no override; only the target moved,
    // from 5200 to 5300.
    expect(journalChanges({ ...boxes, commission: '4.00' }, trailed)).toEqual({
      stopOverride: null,
      targetOverride: 5300,
      riskOverride: null,
      commissionOverride: null,
    });
  });
});
