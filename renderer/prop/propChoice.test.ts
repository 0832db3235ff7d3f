/*
 * Checks how a choice of prop accounts is named and how accounts are grouped for choosing. The
 * reports have no trades, so names, phases and the kept record are what tell them apart.
 */
import { expect, it } from 'vitest';
import type { PropAccountReport } from '../../shared/prop/propAccountReports';
import { propStatus } from '../../shared/prop/propStatus';
import { fundedRules, testRules } from '../../shared/prop/testAccount';
import { choiceGroups, choiceLabel } from './propChoice';

function report(name: string, rules = testRules()): PropAccountReport {
  // The display name differs from the name, so a label such as `E2!` proves which of them is
  // shown.
  return { name, displayName: `${name}!`, rules, trades: [], kept: null, status: propStatus(rules, []) };
}
const reports = [report('E1'), report('E2'), report('F1', fundedRules()), report('F2', fundedRules())];

it.each([
  [[], 'All prop accounts'],
  [['E2'], 'E2!'],
  [['E2', 'E1'], 'All evaluations'],
  [['F1', 'F2'], 'All funded accounts'],
  [['E1', 'F2'], '2 accounts'],
])('names the choice %j', (chosen, label) => expect(choiceLabel(reports, chosen)).toBe(label));

it('offers deleted accounts of one name as one choice', () => {
  const kept = ['2026-01-05', '2026-02-05'].map((removedAt) => {
    const live = report('E1');
    return { ...live, kept: { name: 'E1', displayName: 'E1!', rules: live.rules, trades: [], removedAt } };
  });
  // Three reports named E1 go in, and two come out: the live one and a single one for both deleted
  // accounts.
  expect(choiceGroups([report('E1'), ...kept])[0]?.reports.map((one) => one.kept !== null)).toEqual([false, true]);
});
