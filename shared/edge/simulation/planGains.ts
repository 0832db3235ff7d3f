import type { RunFigures } from './runRules';

type Run = Pick<RunFigures, 'net' | 'maxDrawdown'>;

/** On what a plan's run beats the run as traded. */
export type PlanGains = { net: boolean; drawdown: boolean; ratio: boolean; count: number };

/** For comparing runs: endless for a gain without a drawdown. */
export function netPerDrawdown({ net, maxDrawdown }: Run): number {
  if (maxDrawdown > 0) return net / maxDrawdown;
  return net === 0 ? 0 : net * Number.POSITIVE_INFINITY;
}

/** For showing: null without a drawdown. */
export function ratioOf({ net, maxDrawdown }: Run): number | null {
  return maxDrawdown > 0 ? net / maxDrawdown : null;
}

export function planGains(asTraded: Run, planned: Run): PlanGains {
  const net = planned.net > asTraded.net;
  const drawdown = planned.maxDrawdown < asTraded.maxDrawdown;
  const ratio = netPerDrawdown(planned) > netPerDrawdown(asTraded);
  return { net, drawdown, ratio, count: [net, drawdown, ratio].filter(Boolean).length };
}

/** A plan's run, and on what it beats the run as traded. */
export type Judged = { result: Run; gains: PlanGains };

/** The candidate that beats the run as traded on most, or undefined when none beats it on anything. */
export function pickPlan<T extends { result: Run }>(asTraded: Run, candidates: readonly T[]): (T & Judged) | undefined {
  return bestPlan(candidates.map((candidate) => ({ ...candidate, gains: planGains(asTraded, candidate.result) })));
}

/** Of equal plans the first one. */
export function bestPlan<T extends Judged>(plans: readonly T[]): T | undefined {
  return plans.reduce<T | undefined>(
    (best, plan) => (plan.gains.count > 0 && (!best || isBetter(plan, best)) ? plan : best),
    undefined,
  );
}

function isBetter(a: Judged, b: Judged): boolean {
  if (a.gains.count !== b.gains.count) return a.gains.count > b.gains.count;
  const [ratioA, ratioB] = [netPerDrawdown(a.result), netPerDrawdown(b.result)];
  return ratioA === ratioB ? a.result.net > b.result.net : ratioA > ratioB;
}
