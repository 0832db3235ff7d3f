/*
 * Checks how a stored record becomes settings again, and how a programme's rules are joined from
 * accounts. A record passes through upgradeSettings, which fills gaps from the defaults and caps
 * the run, then through isSettings, whose refusal the table shows as null. The second test hands
 * plain names and rules to rulesFromAccount.
 */
import { expect, it } from 'vitest';
import { fundedRules, testRules } from '../../prop/testAccount';
import { rulesFromAccount } from './rulesFromAccount';
import { DEFAULTS, isSettings, upgradeSettings } from './simPropSettings';

const { payoutCaps, ...olderRules } = DEFAULTS.rules;

it.each([
  {
    name: 'a field that is missing',
    stored: { open: true, rules: DEFAULTS.rules },
    expected: { ...DEFAULTS, open: true },
  },
  { name: 'a rule added later', stored: { ...DEFAULTS, rules: olderRules }, expected: DEFAULTS },
  {
    name: 'a run of a thousand years',
    stored: { ...DEFAULTS, periodDays: 252_000 },
    expected: { ...DEFAULTS, periodDays: 2520 },
  },
  { name: 'no rules at all', stored: { open: true }, expected: null },
  {
    name: 'rules without a size',
    stored: { ...DEFAULTS, rules: { ...DEFAULTS.rules, size: undefined } },
    expected: null,
  },
  { name: 'a run without days', stored: { ...DEFAULTS, periodDays: null }, expected: null },
])('reads a stored record with $name', ({ stored, expected }) => {
  // Spreading the record over the defaults fills an absent field but keeps a stored null, so a
  // null periodDays gets this far and isSettings refuses it.
  const upgraded = upgradeSettings(stored);
  expect(isSettings(upgraded) ? upgraded : null).toEqual(expected);
});

it('joins the rules of an evaluation and of its funded account, whichever is picked', () => {
  const evaluation = { name: 'Eval', prop: testRules({ profitTarget: 2500, fundedAccount: 'PA:1' }) };
  const funded = { name: 'PA:1', prop: fundedRules({ minPayout: 700 }) };
  const own = { name: 'Own', prop: null };
  const accounts = [own, funded, evaluation];
  const expected = { profitTarget: 2500, minPayout: 700 };
  expect(rulesFromAccount(evaluation, accounts, [])).toMatchObject(expected);
  expect(rulesFromAccount(funded, accounts, [])).toMatchObject(expected);
  expect(rulesFromAccount(evaluation, [evaluation], [])).toMatchObject({ profitTarget: 2500, minPayout: null });
  expect(rulesFromAccount(own, accounts, [])).toBeNull();
  const feeOnEvaluation = { name: 'Eval 2', prop: testRules({ activationFee: 85, fundedAccount: 'PA:1' }) };
  // The picked evaluation needn't be in the list: only the account that its fundedAccount names is
  // looked up there.
  expect(rulesFromAccount(feeOnEvaluation, accounts, [])).toMatchObject({ activationFee: 85 });
  // No evaluation names PA:2, so the fee can only come from the funded account's own rules.
  const alone = { name: 'PA:2', prop: fundedRules({ evaluationFee: 49 }) };
  expect(rulesFromAccount(alone, [alone], [])).toMatchObject({ evaluationFee: 49 });
});
