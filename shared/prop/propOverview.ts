import { average, averageResult, sumOf } from '../stats/average';
import { maxDrawdownOf, runningTotals } from '../stats/equityCurve';
import { roundCents } from '../values/money';
import { firstPayoutDate } from './payouts';
import type { PropAccountReport } from './propAccountReports';
import { daysFrom } from './propJourney';
import { type DailyPnl, propDaily } from './propSeries';

type PropOutcome = 'passed' | 'blown' | 'active';

/** An evaluation that passed stays passed, even when the account was breached later. */
export function outcomeOf({ rules, status }: Pick<PropAccountReport, 'rules' | 'status'>): PropOutcome {
  const hasPassed = rules.phase === 'evaluation' && (rules.fundedAccount !== null || status.passedDay !== null);
  if (hasPassed) return 'passed';
  return status.breachDay === null ? 'active' : 'blown';
}

/** The figures of several accounts together; null where there is nothing to measure. */
export type PropOverview = {
  accounts: number;
  evaluations: { total: number; passed: number; blown: number; active: number; passRate: number | null };
  funded: { total: number; active: number; blown: number };
  trading: PropTradingTotals;
  costs: { evaluationFees: number; activationFees: number; total: number };
  payouts: { total: number; count: number; largest: number };
  /** Payouts less fees. */
  netProfit: number;
  returnOnCost: number | null;
  averageDaysToPass: number | null;
  averageDaysToFirstPayout: number | null;
};

type PropTradingTotals = {
  trades: number;
  winRate: number | null;
  grossPnl: number;
  commissions: number;
  netPnl: number;
  profitFactor: number | null;
  tradingDays: number;
  bestDay: DailyPnl | null;
  worstDay: DailyPnl | null;
  averageDay: number | null;
  /** Of the accounts' daily results together. */
  maxDrawdown: number;
};

export function propOverview(reports: readonly PropAccountReport[]): PropOverview {
  const evaluations = reports.filter(({ rules }) => rules.phase === 'evaluation');
  const funded = reports.filter(({ rules }) => rules.phase === 'funded');
  const passed = countOf(evaluations, 'passed');
  const blown = countOf(evaluations, 'blown');

  const evaluationFees = centsOf(reports, ({ rules }) => rules.evaluationFee);
  const activationFees = centsOf(reports, ({ rules }) => rules.activationFee);
  const costs = roundCents(evaluationFees + activationFees);
  const amounts = reports.flatMap(({ rules }) => rules.payouts.map(({ amount }) => amount));
  const paidOut = roundCents(sumOf(amounts));
  const netProfit = roundCents(paidOut - costs);

  return {
    accounts: reports.length,
    evaluations: {
      total: evaluations.length,
      passed,
      blown,
      active: evaluations.length - passed - blown,
      passRate: ratio(passed, passed + blown),
    },
    funded: { total: funded.length, active: countOf(funded, 'active'), blown: countOf(funded, 'blown') },
    trading: tradingTotals(reports),
    costs: { evaluationFees, activationFees, total: costs },
    payouts: {
      total: paidOut,
      count: amounts.length,
      largest: amounts.reduce((largest, amount) => Math.max(largest, amount), 0),
    },
    netProfit,
    returnOnCost: ratio(netProfit, costs),
    averageDaysToPass: averageDays(evaluations, ({ status }) => status.passedDay),
    averageDaysToFirstPayout: averageDays(funded, ({ rules }) => firstPayoutDate(rules)),
  };
}

function tradingTotals(reports: readonly PropAccountReport[]): PropTradingTotals {
  const total = (figure: keyof PropAccountReport['status']['trading']) =>
    centsOf(reports, ({ status }) => status.trading[figure]);
  const trades = total('trades');
  const days = propDaily(reports);
  // Of equal days the first is the best and the last the worst.
  const ranked = days.toSorted((a, b) => b.pnl - a.pnl);
  return {
    trades,
    winRate: ratio(total('wins'), trades),
    grossPnl: total('grossPnl'),
    commissions: total('commissions'),
    netPnl: total('netPnl'),
    profitFactor: ratio(total('wonPnl'), -total('lostPnl')),
    tradingDays: days.length,
    bestDay: ranked[0] ?? null,
    worstDay: ranked.at(-1) ?? null,
    averageDay: averageResult(days.map(({ pnl }) => pnl)),
    maxDrawdown: maxDrawdownOf(runningTotals(days.map(({ pnl }) => pnl))),
  };
}

function countOf(reports: readonly PropAccountReport[], outcome: PropOutcome): number {
  return reports.filter((report) => outcomeOf(report) === outcome).length;
}

function centsOf(reports: readonly PropAccountReport[], figure: (report: PropAccountReport) => number): number {
  return roundCents(sumOf(reports.map(figure)));
}

function ratio(part: number, whole: number): number | null {
  return whole === 0 ? null : part / whole;
}

function averageDays(
  reports: readonly PropAccountReport[],
  end: (report: PropAccountReport) => string | null,
): number | null {
  return average(
    reports.map((report) => daysFrom(report.status.firstDay, end(report))).filter((days) => days !== null),
  );
}
