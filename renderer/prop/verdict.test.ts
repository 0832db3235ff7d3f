/*
 * Holds verdictOf to its wording: each row gives rules and a list of results, testDays turns the
 * results into trades, and the real propStatus judges them. A change to propStatus can therefore
 * fail a row here just as one to verdictOf can.
 */
import { expect, it } from 'vitest';
import { propStatus } from '../../shared/prop/propStatus';
import { fundedRules, type TestResult, testDays, testRules } from '../../shared/prop/testAccount';
import { verdictOf } from './verdict';

const target = { profitTarget: 1000 };

// A cent decides the first two rows: 999.99 stays short of the 1000 target, 1000 meets it. The
// breach row has a funded account too, so it passes only while verdictOf asks about the breach
// first.
it.each<[string, Parameters<typeof verdictOf>[0]['rules'], TestResult[]]>([
  ['In progress', testRules(target), [999.99]],
  ['Passed', testRules(target), [1000]],
  ['Moved to funded', testRules({ ...target, fundedAccount: 'Live' }), [10]],
  ['Drawdown breached', testRules({ ...target, fundedAccount: 'Live' }), [-2000.01]],
  ['Not ready for payout', fundedRules({ minPayout: 500 }), [2000]],
  ['Payout ready', fundedRules({ minPayout: 500 }), [2600]], // the safety net is 52,100
  // Every check is met, but there is nothing to withdraw.
  ['Not ready for payout', fundedRules({ lockAt: null }), [-1500]],
])('%s', (text, rules, results) => {
  const trades = testDays(results);
  const report = { name: 'A', displayName: 'A', rules, trades, kept: null, status: propStatus(rules, trades) };
  expect(verdictOf(report).text).toBe(text);
});
