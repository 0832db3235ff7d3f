import type { PropAccountReport } from '../../shared/prop/propAccountReports';

export type AccountGroup = { title: string; list: PropAccountReport[] };

/** The accounts as every view lists them; groups without accounts are left out. */
export function accountGroups(reports: readonly PropAccountReport[]): AccountGroup[] {
  const live = reports.filter(({ kept }) => kept === null);
  return [
    { title: 'Evaluations', list: live.filter(({ rules }) => rules.phase === 'evaluation') },
    { title: 'Funded accounts', list: live.filter(({ rules }) => rules.phase === 'funded') },
    { title: 'Deleted accounts', list: reports.filter(({ kept }) => kept !== null) },
  ].filter(({ list }) => list.length > 0);
}
