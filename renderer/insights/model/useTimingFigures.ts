import { useMemo } from 'react';
import type { InsightsPrefs } from '../../../shared/edge/plan/insightsPrefs';
import { partialShares, payingDayRule, payingLimit, payingPartial } from '../../../shared/edge/plan/offers';
import { type DayRuleKind, dayRuleRows } from '../../../shared/edge/simulation/dayRuleRows';
import { partialRows } from '../../../shared/edge/simulation/partialRows';
import { stopAfterRows } from '../../../shared/edge/stopAfterRows';
import { rValue } from '../../../shared/trades/risk';
import type { StoredTrade } from '../../../shared/trades/trade';
import { useResultUnit } from '../../journal/resultUnit';

export type TimingFigures = ReturnType<typeof useTimingFigures>;

/** When stopping for the day, or taking some off early, would have paid. `pays` is what did, null when nothing did. */
export function useTimingFigures(
  trades: readonly StoredTrade[],
  { partialShare }: Pick<InsightsPrefs, 'partialShare'>,
) {
  const { counted, value, rMode } = useResultUnit();
  const frequency = useMemo(() => {
    const stopAfter = stopAfterRows(counted(trades), value);
    return { ...stopAfter, all: stopAfter.rows.at(-1), pays: payingLimit(stopAfter) };
  }, [counted, trades, value]);
  const dayRules = useMemo(() => {
    const rulesOf = (kind: DayRuleKind) => {
      const rules = dayRuleRows(trades, (trade) => rValue(trade, rMode), kind);
      return { ...rules, none: rules.rows[0]?.total ?? 0, pays: payingDayRule(rules) };
    };
    return { loss: rulesOf('loss'), profit: rulesOf('profit') };
  }, [trades, rMode]);
  const partials = useMemo(() => {
    const tried = partialShares(partialShare).map((share) => ({ share, table: partialRows(trades, share, rMode) }));
    const own = tried.filter(({ share }) => share === partialShare);
    return { tried, own: own[0], ownPays: payingPartial(own, partialShare), pays: payingPartial(tried, partialShare) };
  }, [trades, partialShare, rMode]);
  return useMemo(() => ({ frequency, dayRules, partials }), [frequency, dayRules, partials]);
}
