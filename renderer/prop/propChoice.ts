/*
 * Holds the account filter as a list of names, where an empty list stands for all accounts, and
 * turns it into words. The reports are split by rule phase into groups, and a choice that matches
 * a group's names takes that group's label.
 */
import type { PropAccountReport } from '../../shared/prop/propAccountReports';
import { isListOf, isText } from '../../shared/values/checks';

/** Names of accounts; none means all. */
export function isNameList(value: unknown): value is string[] {
  return isListOf(value, isText, 500);
}

type ChoiceGroup = {
  label: string;
  all: string;
  /** One for each choice: deleted accounts of one name are chosen together. */
  reports: PropAccountReport[];
  names: string[];
};

/** The two stages of a firm's programme, deleted accounts included. */
export function choiceGroups(reports: readonly PropAccountReport[]): ChoiceGroup[] {
  const groupOf = (phase: string, label: string, all: string): ChoiceGroup => {
    const own = reports.filter(({ rules }) => rules.phase === phase);
    // The key joins deleted or live with the name: two deleted accounts called A share one entry,
    // while a live A has its own. For a repeated key the last report wins.
    const choices = new Map(own.map((report) => [`${report.kept !== null} ${report.name}`, report]));
    return { label, all, reports: [...choices.values()], names: [...new Set(own.map(({ name }) => name))] };
  };
  return [
    groupOf('evaluation', 'Evaluations', 'All evaluations'),
    groupOf('funded', 'Funded', 'All funded accounts'),
  ].filter((group) => group.reports.length > 0);
}

export function isWhole({ names }: ChoiceGroup, chosen: readonly string[]): boolean {
  // No name occurs twice in names, so equal length with every name found means the same set, in
  // whatever order.
  return names.length === chosen.length && names.every((name) => chosen.includes(name));
}

/** What the filter's button says. */
export function choiceLabel(reports: readonly PropAccountReport[], chosen: readonly string[]): string {
  const [first, ...more] = chosen;
  if (first === undefined) return 'All prop accounts';
  // Tried before the count, so a group of one account, once chosen, reads as the whole group.
  const whole = choiceGroups(reports).find((group) => isWhole(group, chosen));
  if (whole) return whole.all;
  if (more.length > 0) return `${chosen.length} accounts`;
  return reports.find(({ name }) => name === first)?.displayName ?? '1 account';
}
