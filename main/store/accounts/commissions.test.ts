/*
 * Checks how a trade's commission is found from the trader's rates and how stored commissions are
 * changed afterwards. The first group calls rateCommission on plain objects, without a journal.
 * The second saves trades and follows them through a plan, which only lists changes, to
 * applyCommissionChanges, which writes them. What a trade finally shows is the typed commission,
 * else the one by rate, else the imported one.
 */
import { beforeEach, describe, expect, it } from 'vitest';
import { setPresetAccount } from '../../../shared/accounts/commissionRates';
import {
  type CommissionSettings,
  DEFAULT_COMMISSION_SETTINGS,
  rateCommission,
} from '../../../shared/accounts/commissions';
import type { Journal } from '../database';
import { setCommissionSettings } from '../settings';
import { openTestJournal, saveTestTrade } from '../testJournal';
import { deleteTrades } from '../trades/deletedTrades';
import { updateJournalFields } from '../trades/journalFields';
import { getTrade } from '../trades/trades';
import { applyCommissionChanges, commissionChoices, planFix, planRecompute } from './commissions';

const settings = (changes: Partial<CommissionSettings>) => ({ ...DEFAULT_COMMISSION_SETTINGS, ...changes });

describe('the commission by the trader’s rates', () => {
  // With 3 contracts, an expected 9 means that the rate of 3 was used, and 12 a rate of 4. A
  // result of null means no commission by rate, so that the imported one stands; 0 is a real
  // result and overrides it.
  const trade = { account: 'A', symbol: 'ES', quantity: 3, importedCommission: 0 };
  const rates = { symbolRates: { ES: 3 }, defaultRate: 1 };
  const meal: Partial<CommissionSettings> = { symbolRates: { ZM: 4, ZMH26: 1 } };
  // Four rates compete for a December contract that has none itself: 3 and 2 of the account, 4 of
  // the preset and the default 1. Adding A to the preset comes last, so its 4 wins and gives 3 × 4
  // = 12.
  const dax: Partial<CommissionSettings> = {
    defaultRate: 1,
    accountRates: { A: { FDAXM25: 3, FDAXU25: 2 } },
    presets: [{ id: 'dax', name: 'DAX', rates: { FDAXM25: 4 }, accounts: [] }],
  };
  it.each([
    { name: 'fills in what came without one', trade, rates: { defaultRate: 2.505 }, expected: 7.52 }, // 7.515
    { name: 'leaves an imported one', trade: { ...trade, importedCommission: 4.5 }, rates, expected: null },
    {
      name: 'replaces it when the trader says so',
      trade: { ...trade, importedCommission: 4.5 },
      rates: { ...rates, useImported: false },
      expected: 9,
    },
    { name: 'takes a rate of 0 as a rate', trade, rates: { ...rates, accountRates: { A: { ES: 0 } } }, expected: 0 },
    {
      name: 'finds the rate of a product whose contracts are stored whole',
      trade: { ...trade, symbol: 'ZMZ6' },
      rates: meal,
      expected: 12,
    },
    {
      name: 'takes the rate of the contract itself before it',
      trade: { ...trade, symbol: 'ZMH26' },
      rates: meal,
      expected: 3,
    },
    {
      name: 'takes the rate set last for another month, also by a preset, before the default rate',
      trade: { ...trade, symbol: 'FDAXZ25_FUT_EUREX' },
      rates: setPresetAccount(settings(dax), 'dax', 'A', true),
      expected: 12,
    },
    { name: 'is none without a rate', trade, rates: {}, expected: null },
    {
      name: 'knows no rates of the names that every object has',
      trade: { ...trade, account: 'constructor', symbol: 'toString' },
      rates: {},
      expected: null,
    },
  ])('$name', ({ trade, rates, expected }) => expect(rateCommission(trade, settings(rates))).toBe(expected));
});

describe('in the journal', () => {
  let journal: Journal;
  beforeEach(() => {
    journal = openTestJournal();
  });
  const commissionOf = (id: number) => getTrade(journal, id)?.commission;

  // Setting rates rewrites no stored trade: the older one stays at 0, and the new one gets 2 × 2.5
  // = 5.
  it('is worked out for what comes in under the rates, and for nothing older', () => {
    const before = saveTestTrade(journal);
    setCommissionSettings(journal, settings({ defaultRate: 2.5 }));
    const id = saveTestTrade(journal, { quantity: 2 });
    expect([commissionOf(before), commissionOf(id)]).toEqual([0, 5]);
  });

  it('is recomputed, apart from what the trader typed', () => {
    // The CL trade has no name here because it must not appear in the plan: it has no rate before
    // or after, so nothing changes for it.
    const [changed, typed, removed] = [
      saveTestTrade(journal, { commission: 0.1 }),
      saveTestTrade(journal),
      saveTestTrade(journal, { symbol: 'NQ', commission: 0.2 }),
      saveTestTrade(journal, { symbol: 'CL', commission: 4 }),
    ];
    deleteTrades(journal, [saveTestTrade(journal)]);
    updateJournalFields(journal, typed, { commissionOverride: 1 });
    // Stands for a rate that has since been dropped. NQ has none in the new settings, so the plan
    // goes from 5 back to the imported 0.2.
    journal.prepare('UPDATE trades SET rate_commission = 5 WHERE id = ?').run(removed);
    const plan = planRecompute(journal, settings({ useImported: false, symbolRates: { ES: 2 } }));
    expect(plan).toEqual({
      changes: [
        { id: changed, before: 0.1, after: 2, rateCommission: 2 },
        { id: removed, before: 5, after: 0.2, rateCommission: null },
      ],
      accounts: ['Sim1'],
      editedKept: 1,
      totalBefore: 5.1,
      totalAfter: 2.2,
    });

    // The trader types a commission between plan and writing. The update skips such a trade, so
    // clearing the typed value brings back 0.1 and not the planned 2.
    updateJournalFields(journal, changed, { commissionOverride: 9 });
    applyCommissionChanges(journal, plan.changes);
    updateJournalFields(journal, changed, { commissionOverride: null });
    expect([commissionOf(changed), commissionOf(typed), commissionOf(removed)]).toEqual([0.1, 1, 0.2]);
  });

  it('is put right between two days, whichever comes first', () => {
    // The trades lie on both end days and just outside them. Both ends count in full, whatever the
    // time of day, and planFix swaps days given in reverse.
    const at = (day: string, fields = {}) => saveTestTrade(journal, { entryTime: `${day}T10:00:00`, ...fields });
    at('2024-05-31');
    const [first, last] = [at('2024-06-01', { commission: 4 }), at('2024-06-30', { quantity: 2 })];
    at('2024-06-15', { account: 'B' });
    at('2024-06-15', { symbol: 'NQ' });
    at('2024-07-01');
    const unlisted = at('2024-06-20', { account: '', symbol: 'ZMZ4' });
    const fix = { account: 'Sim1', from: '2024-06-30', to: '2024-06-01', rates: { ES: 3 } };
    expect(planFix(journal, fix)).toMatchObject({
      changes: [
        { id: first, before: 4, after: 3 },
        { id: last, before: 0, after: 6 },
      ],
      editedKept: 0,
    });
    // A null account means all of them, which adds B's ES trade; NQ and ZMZ4 stay out for want of
    // a rate. An empty string is an account like any other and picks its own trades alone.
    expect(planFix(journal, { ...fix, account: null }).changes).toHaveLength(3);
    expect(planFix(journal, { ...fix, account: '', rates: { ZM: 4 } }).changes).toMatchObject([
      { id: unlisted, after: 4 },
    ]);
    expect(commissionChoices(journal)).toEqual({ accounts: ['', 'B', 'Sim1'], symbols: ['ES', 'NQ', 'ZMZ4'] });
  });
});
