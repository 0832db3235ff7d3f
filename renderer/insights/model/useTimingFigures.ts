import { useMemo } from 'react';
import type { InsightsPrefs } from '../../../shared/edge/plan/insightsPrefs';
import { partialShares, payingDayRule, payingLimit, payingPartial } from '../../../shared/edge/plan/offers';
import { planTrades } from '../../../shared/edge/plan/tradingPlan';
import { type DayRuleKind, dayRuleRows } from '../../../shared/edge/simulation/dayRuleRows';
import { partialRows } from '../../../shared/edge/simulation/partialRows';
import { stopAfterRows } from '../../../shared/edge/stopAfterRows';
import type { StoredTrade } from '../../../shared/trades/trade';
import { useResultUnit } from '../../journal/resultUnit';

export type TimingFigures = ReturnType<typeof useTimingFigures>;

/**
 * When stopping for the day, or taking some off early, would have paid. `pays` is what did, null when nothing did. With
 * the trades as numbers, which the search for a plan needs too.
 */
export function useTimingFigures(
  trades: readonly StoredTrade[],
  { partialShare }: Pick<InsightsPrefs, 'partialShare'>,
) {
  const { counted, value, rMode } = useResultUnit();
  const frequency = useMemo(() => {
    const stopAfter = stopAfterRows(counted(trades), value);
    return { ...stopAfter, all: stopAfter.rows.at(-1), pays: payingLimit(stopAfter) };
  }, [counted, trades, value]);
  const traded = useMemo(() => planTrades(trades, null, rMode), [trades, rMode]);
  const dayRules = useMemo(() => {
    const rulesOf = (kind: DayRuleKind) => {
      const rules = dayRuleRows(traded.input, kind);
      return { ...rules, none: rules.rows[0]?.total ?? 0, pays: payingDayRule(rules) };
    };
    return { loss: rulesOf('loss'), profit: rulesOf('profit') };
  }, [traded]);
  const partials = useMemo(() => {
    const tried = partialShares(partialShare).map((share) => ({ share, table: partialRows(trades, share, rMode) }));
    const own = tried.filter(({ share }) => share === partialShare);
    return { tried, own: own[0], ownPays: payingPartial(own, partialShare), pays: payingPartial(tried, partialShare) };
  }, [trades, partialShare, rMode]);
  const { pays } = partials;
  const withPartial = useMemo(() => pays && planTrades(trades, pays, rMode), [trades, pays, rMode]);
  return useMemo(
    () => ({ traded, withPartial, frequency, dayRules, partials }),
    [traded, withPartial, frequency, dayRules, partials],
  );
}
