import { roundCents } from '../../values/money';
import type { DayRules } from './underDayRules';

/** A way to trade: what each trade risks, and when the day ends. */
export type RuleVariation = { risk: number; rules: DayRules };

const RISKS = [0.25, 0.5, 0.75, 1, 1.5, 2];
const TRADE_LIMITS = [null, 1, 2, 3];
// In risks.
const LOSS_LIMITS = [null, 1, 2, 3];
const PROFIT_STOPS = [null, 2, 3];

/** The rule sets to try for a trader who usually risks that much, and can't risk less than the least. */
export function variationsAround(usualRisk: number, leastRisk = 0): RuleVariation[] {
  const risks = RISKS.map((share) => roundCents(usualRisk * share)).filter((risk) => risk >= leastRisk);
  return risks.flatMap((risk) => {
    const money = (risks: number | null) => (risks === null ? null : roundCents(risks * risk));
    return TRADE_LIMITS.flatMap((maxTrades) =>
      LOSS_LIMITS.flatMap((loss) =>
        PROFIT_STOPS.map((profit) => ({
          risk,
          rules: { maxTrades, lossLimit: money(loss), profitStop: money(profit) },
        })),
      ),
    );
  });
}
