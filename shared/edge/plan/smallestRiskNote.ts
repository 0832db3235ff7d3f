import { inMoney, type RiskLimit } from './riskLimit';

/** For a suggested share of the balance that no contract is small enough for. */
export function smallestRiskNote(
  suggested: number,
  { balance, riskUnit }: RiskLimit,
  leastRisk: number | null,
): string | null {
  const isTooSmall = leastRisk !== null && Math.round(suggested * balance) < Math.round(leastRisk);
  if (riskUnit !== 'money' || !(suggested > 0) || !isTooSmall) return null;
  return `With your usual stop, even the smallest contract risks more: ${inMoney(1, leastRisk)}.`;
}
