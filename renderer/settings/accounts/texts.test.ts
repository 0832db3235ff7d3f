/*
 * Pins the sentences about plans and applied changes, the reading of typed balances and the short
 * names of prop accounts.
 */
import { expect, it } from 'vitest';
import type { CommissionPlan } from '../../../shared/accounts/commissions';
import { testRules } from '../../../shared/prop/testAccount';
import { appliedText, keptText, planText, propSummary, readBalance } from './texts';

/**
 * Its amounts can stay 0: `planText` only counts the changes and takes the money from the plan's
 * totals.
 */
const change = { id: 1, before: 0, after: 0, rateCommission: 0 };
const plan = (fields: Partial<CommissionPlan>): CommissionPlan => ({
  changes: [],
  accounts: [],
  editedKept: 0,
  totalBefore: 0,
  totalAfter: 0,
  ...fields,
});

// Kept trades alone are no change. In the last case 12 − 15 gives -$3.00, as higher commissions
// lower the net result, and the empty account name is replaced by a readable one.
it('says what a plan changes, in money', () => {
  expect(planText(plan({ editedKept: 1 }))).toBe('No trades would change.');
  expect(keptText(plan({ editedKept: 1 }))).toBe('1 trade keeps a commission you edited by hand.');
  expect(planText(plan({ changes: [change], accounts: ['Apex 1', ''], totalBefore: 12, totalAfter: 15 }))).toBe(
    '1 trade changes in Apex 1, Unnamed account: commissions $12.00 → $15.00, so net P&L changes by -$3.00. A backup is saved first.',
  );
});

it('speaks of a backup only when one was made', () => {
  expect(appliedText(0)).toBe('No trades would change.');
  expect(appliedText(2)).toBe('Updated 2 trades. A backup was saved first.');
});

// An empty text is a balance of 0, while undefined means that the text can't be taken as one;
// callers have to tell the two apart.
it.each([
  ['$50,000', 50_000],
  ['', 0],
  ['-12.5', -12.5],
  ['$50.000', undefined],
  ['0x10', undefined],
  ['2000000000', undefined],
])('reads the balance %j as %s', (text, amount) => expect(readBalance(text)).toBe(amount));

// Only the first word of the firm is used, and `Prop` where there is none. The size is rounded to
// thousands: 2500 / 1000 is 2.5, which becomes 3K.
it.each([
  [{ firm: 'Northgate Funding', size: 50_000, phase: 'evaluation' as const }, 'Northgate 50K evaluation'],
  [{ firm: '', size: 2500, phase: 'funded' as const }, 'Prop 3K funded'],
])('sums the rules of a prop account up: %j', (rules, text) => expect(propSummary(testRules(rules))).toBe(text));
