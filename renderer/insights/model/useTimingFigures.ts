/*
 * Tries out stopping after a number of trades, stopping at a daily loss or profit, and taking part
 * of a position off early, and keeps what paid. The trades are turned into numbers once, and the
 * day rules and the count of measured trades read from that. When too few trades have a risk, the
 * rules measured in R are tried on nothing, while the trade limit is still worked out.
 */
import { useMemo } from 'react';
import type { InsightsPrefs } from '../../../shared/edge/plan/insightsPrefs';
import { partialShares, payingDayRule, payingLimit, payingPartial } from '../../../shared/edge/plan/offers';
import { riskLacking } from '../../../shared/edge/plan/riskLacking';
import { planTrades } from '../../../shared/edge/plan/tradingPlan';
import { type DayRuleKind, type DayRules, dayRuleRows } from '../../../shared/edge/simulation/dayRuleRows';
import { partialRows } from '../../../shared/edge/simulation/partialRows';
import { stopAfterRows } from '../../../shared/edge/stopAfterRows';
import type { StoredTrade } from '../../../shared/trades/trade';
import { useResultUnit } from '../../journal/resultUnit';

/**
 * Inferred from the hook, so a change to what it returns reaches the users of this type by itself.
 */
export type TimingFigures = ReturnType<typeof useTimingFigures>;

/**
 * Stands in for the day rules when risks are lacking; without a row, none falls to 0.
 */
const NOTHING_TRIED: DayRules = { rows: [], best: null };

/**
 * When stopping for the day, or taking some off early, would have paid. `pays` is what did, null when nothing did. With
 * the trades as numbers, which the search for a plan needs too.
 */
export function useTimingFigures(
  trades: readonly StoredTrade[],
  { partialShare, minTrades }: Pick<InsightsPrefs, 'partialShare' | 'minTrades'>,
) {
  const { counted, value, rMode } = useResultUnit();
  // The last row is handed on as all; it is undefined when there are no rows.
  const frequency = useMemo(() => {
    const stopAfter = stopAfterRows(counted(trades), value);
    return { ...stopAfter, all: stopAfter.rows.at(-1), pays: payingLimit(stopAfter) };
  }, [counted, trades, value]);
  const traded = useMemo(() => planTrades(trades, null, rMode), [trades, rMode]);
  // A trade without a usable risk is NaN among the rs. NaN is unequal even to itself, so it takes
  // isNaN to leave it out of the count.
  const lacks = useMemo(() => {
    const measured = traded.input.rs.filter((r) => !Number.isNaN(r)).length;
    return riskLacking(measured, minTrades);
  }, [traded, minTrades]);
  // The first row's total serves as the figure without a rule, for the others to be compared with.
  const dayRules = useMemo(() => {
    const rulesOf = (kind: DayRuleKind) => {
      const rules = lacks ? NOTHING_TRIED : dayRuleRows(traded.input, kind);
      return { ...rules, none: rules.rows[0]?.total ?? 0, pays: payingDayRule(rules) };
    };
    return { loss: rulesOf('loss'), profit: rulesOf('profit') };
  }, [traded, lacks]);
  // Lacking risks empty the trades but not the shares, so each share still has a table. own is the
  // entry for exactly the trader's share: with 0.5 set, just the entry of 0.5, and undefined if
  // that isn't among those tried.
  const partials = useMemo(() => {
    const measured = lacks ? [] : trades;
    const tried = partialShares(partialShare).map((share) => ({ share, table: partialRows(measured, share, rMode) }));
    const own = tried.filter(({ share }) => share === partialShare);
    return { tried, own: own[0], ownPays: payingPartial(own, partialShare), pays: payingPartial(tried, partialShare) };
  }, [trades, lacks, partialShare, rMode]);
  const { pays } = partials;
  // Stays null when no partial exit paid, and the search then gets no second set of trades.
  const withPartial = useMemo(() => pays && planTrades(trades, pays, rMode), [trades, pays, rMode]);
  return useMemo(
    () => ({ traded, withPartial, frequency, lacks, dayRules, partials }),
    [traded, withPartial, frequency, lacks, dayRules, partials],
  );
}
