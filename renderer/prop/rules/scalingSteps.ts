import type { ScalingStep } from '../../../shared/prop/propRules';

export function byProfit(a: ScalingStep, b: ScalingStep): number {
  return a.profit - b.profit;
}

/** One more contract at 1,000 more profit than the last step; `startContracts` is the limit before the first one. */
export function nextStep(last: ScalingStep | undefined, startContracts: number | null): ScalingStep {
  return { profit: (last?.profit ?? 0) + 1000, contracts: (last?.contracts ?? startContracts ?? 1) + 1 };
}
