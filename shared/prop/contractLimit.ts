import { findContract } from '../trades/contracts';
import { roundCents } from '../values/money';
import type { PropRules, ScalingStep } from './propRules';
import { safetyNet } from './ruleLevels';

/** Full-size contracts allowed per trade at a balance; null for no limit. */
export function contractLimit(rules: PropRules, balance: number): number | null {
  // A loss leaves the account at the start of its firm's plan, not outside it.
  const profit = Math.max(0, roundCents(balance - rules.size));
  const step = stepAt(rules.contractScaling, profit);
  if (step) return step.contracts;
  const { reducedContracts, maxContracts } = rules;
  if (reducedContracts === null) return maxContracts;
  const net = safetyNet(rules);
  return net !== null && balance < net ? reducedContracts : maxContracts;
}

/** The highest step that the profit has reached; of equal steps the later one. */
function stepAt(steps: readonly ScalingStep[], profit: number): ScalingStep | undefined {
  let reached: ScalingStep | undefined;
  for (const step of steps) {
    if (step.profit <= profit && (!reached || step.profit >= reached.profit)) reached = step;
  }
  return reached;
}

/** Whether the firm limits the contracts of a trade at all. */
export function hasContractLimit({ maxContracts, contractScaling }: PropRules): boolean {
  return maxContracts !== null || contractScaling.length > 0;
}

/** A micro counts by its tick value: five MES are half an ES. */
export function fullSizeContracts(root: string, quantity: number): number {
  const spec = findContract(root);
  const fullSize = spec?.fullSizeRoot === undefined ? undefined : findContract(spec.fullSizeRoot);
  return spec && fullSize ? (quantity * spec.tickValue) / fullSize.tickValue : quantity;
}
