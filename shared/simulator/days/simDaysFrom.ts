import { packDays, placesOfDay, type SimDays, type SimTrade, scaled, tradeAt } from './simDays';
import type { TradedDays } from './tradedDays';

export type ContractUnit = 'micro' | 'full';

/** Risks the amount on every trade: exactly, or as near as whole contracts come. */
type SimSizing = { mode: 'scaled'; risk: number } | { mode: 'fixed'; risk: number; unit: ContractUnit };

type SimDayPool = {
  days: SimDays;
  /** Trades without a risk to size by. */
  skipped: number;
  /** Trades of which a single contract risks more than the amount; they stay in with one. */
  lessThanOne: number;
};

const NOISE = 1e-9;

/** The trader's days at another risk per trade. */
export function simDaysFrom(traded: TradedDays, sizing: SimSizing): SimDayPool {
  let skipped = 0;
  let lessThanOne = 0;
  const held = sizing.mode === 'fixed' && sizing.unit === 'micro' ? traded.smallest : traded.contracts;
  const days = Array.from(traded.ends, (_, day) => {
    const kept: SimTrade[] = [];
    const { from, to } = placesOfDay(traded, day);
    for (let place = from; place < to; place += 1) {
      const trade = tradeAt(traded, place);
      const risk = traded.risks[place] ?? Number.NaN;
      const size =
        sizing.mode === 'scaled' ? { factor: sizing.risk / risk } : inContracts(held[place] ?? 0, risk, sizing.risk);
      if (Number.isNaN(size.factor)) skipped += 1;
      else kept.push(scaled(trade, size.factor));
      if (size.isLessThanOne) lessThanOne += 1;
    }
    return kept;
  });
  return { days: packDays(days), skipped, lessThanOne };
}

type Size = { factor: number; isLessThanOne?: boolean };

function inContracts(held: number, risk: number, wantedRisk: number): Size {
  if (!(held > 0 && risk > 0)) return { factor: Number.NaN };
  // One division: by a rounded risk of one contract, exactly half a contract could come out as less.
  const wanted = (wantedRisk * held) / risk;
  return { factor: Math.max(1, Math.round(wanted)) / held, isLessThanOne: wanted < 1 - NOISE };
}
