import type { SizingSuggestion } from '../sizing';
import type { RiskLimit } from './riskLimit';

/** As near as amounts are told: 96% is about the present size. */
const ABOUT = 0.95;

/** Whether who goes on as before risks more than is suggested, as far as that is known. */
export function risksTooMuch(
  sizing: SizingSuggestion | null,
  { balance, riskUnit }: RiskLimit,
  averageRisk: number | null,
): boolean {
  if (!sizing) return false;
  const { suggested } = sizing;
  return suggested <= 0 || (riskUnit !== 'balance' && suggested * balance < ABOUT * (averageRisk ?? 0));
}
