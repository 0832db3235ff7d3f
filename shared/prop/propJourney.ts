import { daysBetween } from '../time/days';
import { roundCents } from '../values/money';
import { firstPayoutDate, totalPaidOut } from './payouts';
import type { PropAccountReport } from './propAccountReports';

/** An evaluation and the funded account it became, told as one story. */
export type PropJourney = {
  evaluation: PropAccountReport | null;
  funded: PropAccountReport | null;
  evaluationFee: number;
  activationFee: number;
  cost: number;
  payouts: number;
  payoutCount: number;
  /** Payouts less fees. */
  netProfit: number;
  tradingPnl: number;
  daysToPass: number | null;
  daysToFirstPayout: number | null;
  /** From the evaluation's first trade to the first payout. */
  totalDays: number | null;
};

export function propJourney(evaluation: PropAccountReport | null, funded: PropAccountReport | null): PropJourney {
  const sum = (figure: (report: PropAccountReport) => number) =>
    roundCents((evaluation ? figure(evaluation) : 0) + (funded ? figure(funded) : 0));
  const evaluationFee = sum(({ rules }) => rules.evaluationFee);
  const activationFee = sum(({ rules }) => rules.activationFee);
  const cost = roundCents(evaluationFee + activationFee);
  const payouts = funded ? totalPaidOut(funded.rules) : 0;

  const start = evaluation?.status.firstDay;
  const firstPayout = funded && firstPayoutDate(funded.rules);
  return {
    evaluation,
    funded,
    evaluationFee,
    activationFee,
    cost,
    payouts,
    payoutCount: funded?.rules.payouts.length ?? 0,
    netProfit: roundCents(payouts - cost),
    tradingPnl: sum(({ status }) => status.trading.netPnl),
    daysToPass: daysFrom(start, evaluation?.status.passedDay),
    daysToFirstPayout: daysFrom(funded?.status.firstDay, firstPayout),
    totalDays: daysFrom(start, firstPayout),
  };
}

/** Null unless both days are known. */
export function daysFrom(from: string | null | undefined, to: string | null | undefined): number | null {
  return from && to ? daysBetween(from, to) : null;
}

type Linked = Pick<PropAccountReport, 'name' | 'rules'>;

/** The account at the other end of the link between an evaluation and the funded account that it became. */
export function partnerOf<Other extends Linked>({ name, rules }: Linked, others: readonly Other[]): Other | undefined {
  return rules.phase === 'funded'
    ? others.find((other) => other.rules.phase === 'evaluation' && other.rules.fundedAccount === name)
    : others.find((other) => other.rules.phase === 'funded' && other.name === rules.fundedAccount);
}
