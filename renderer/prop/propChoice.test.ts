import { expect, it } from 'vitest';
import type { PropAccountReport } from '../../shared/prop/propAccountReports';
import { propStatus } from '../../shared/prop/propStatus';
import { fundedRules, testRules } from '../../shared/prop/testAccount';
import { choiceLabel } from './propChoice';

function report(name: string, rules = testRules()): PropAccountReport {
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
