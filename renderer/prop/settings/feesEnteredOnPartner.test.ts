/*
 * Checks the sentence that warns of fees already entered on the linked account. The lookup runs
 * over live accounts and kept reports together, from either end of the link.
 */
import { expect, it } from 'vitest';
import type { PropRules } from '../../../shared/prop/propRules';
import { fundedRules, testRules } from '../../../shared/prop/testAccount';
import { feesEnteredOnPartner } from './feesEnteredOnPartner';

const account = (name: string, prop: PropRules | null) => ({
  ...{ name, displayName: `My ${name}`, prop },
  ...{ initialBalance: 0, isSim: false, trades: 0, balance: 0 },
});
/**
 * "Moved back" links to "Other", which has no funded rules, so neither names the other as a
 * partner despite the fee of 99. "Free" does have a partner, but one without fees.
 */
const accounts = [
  account('Other', testRules({ evaluationFee: 99 })),
  account('Eval', testRules({ evaluationFee: 149, activationFee: 85, fundedAccount: 'Funded' })),
  account('Funded', fundedRules({ activationFee: 130.5 })),
  account('Free', testRules({ fundedAccount: 'Without fees' })),
  account('Without fees', fundedRules()),
  account('Moved back', testRules({ fundedAccount: 'Other' })),
  account('Second', fundedRules()),
  account('Own', null),
];
/**
 * The sole link to "Second" is in this kept report, so its case fails if deleted accounts are not
 * searched.
 */
const kept = [
  {
    ...{ name: 'Deleted', displayName: 'My deleted', trades: [], removedAt: '2026-03-02T10:00:00Z' },
    rules: testRules({ evaluationFee: 60, fundedAccount: 'Second' }),
  },
];

it.each([
  ['Funded', 'Entered on My Eval already: evaluation fee $149.00, activation fee $85.00.'],
  ['Eval', 'Entered on My Funded already: activation fee $130.50.'],
  ['Second', 'Entered on My deleted already: evaluation fee $60.00.'],
  ['Other', null],
  ['Free', null],
  ['Moved back', null],
])('says for %s which fees its partner holds', (name, expected) => {
  const rules = accounts.find((found) => found.name === name)?.prop ?? testRules();
  expect(feesEnteredOnPartner({ name, rules }, accounts, kept)).toBe(expected);
});
