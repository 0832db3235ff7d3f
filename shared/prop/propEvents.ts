import { compareText } from '../values/compareText';
import { roundCents } from '../values/money';
import type { PropAccountReport } from './propAccountReports';

export type PropEventKind = 'fee' | 'payout' | 'blown' | 'passed';

/** Something that happened to an account; the amount is money, or 1 for what is only counted. */
export type PropEvent = { day: string; account: string; kind: PropEventKind; amount: number };

type JudgedAccount = Pick<PropAccountReport, 'name' | 'rules' | 'status'>;

/** What the accounts cost, paid and came to, first day first. */
export function propEvents(reports: readonly JudgedAccount[]): PropEvent[] {
  return reports.flatMap((report) => eventsOf(report, reports)).sort((a, b) => compareText(a.day, b.day));
}

function eventsOf(report: JudgedAccount, reports: readonly JudgedAccount[]): PropEvent[] {
  const { name: account, rules, status } = report;
  const events: PropEvent[] = [];
  const add = (kind: PropEventKind, day: string | null, amount = 1) => {
    if (day !== null) events.push({ day, account, kind, amount });
  };

  const fees = roundCents(rules.evaluationFee + rules.activationFee);
  if (fees > 0) add('fee', startOf(report), fees);
  for (const { date, amount } of rules.payouts) add('payout', date, amount);
  add('blown', status.breachDay);
  if (rules.phase === 'evaluation') add('passed', passedOn(report, reports));
  return events;
}

function startOf({ rules, status }: JudgedAccount): string | null {
  return status.firstDay ?? rules.startDate;
}

/** An evaluation that the trader moved to a funded account passed, whatever its trades say. */
function passedOn({ rules, status }: JudgedAccount, reports: readonly JudgedAccount[]): string | null {
  if (status.passedDay !== null || rules.fundedAccount === null) return status.passedDay;
  const funded = reports.find(({ name }) => name === rules.fundedAccount);
  return funded ? startOf(funded) : null;
}
