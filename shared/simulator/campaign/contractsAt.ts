import { percentile } from '../../values/percentile';
import type { SimDays } from '../days/simDays';

type ContractUse = {
  /** Contracts of a usual trade. */
  median: number;
  /** Share of the trades above the limit. */
  over: number;
};

// Fractions of contracts from micros carry floating-point noise.
const NOISE = 1e-9;

export function contractsAt({ contracts }: SimDays, limit: number | null): ContractUse {
  const over = limit === null ? 0 : contracts.filter((count) => count > limit + NOISE).length;
  return {
    median: Math.round(percentile(contracts.toSorted(), 0.5) * 10) / 10,
    over: over / Math.max(1, contracts.length),
  };
}
