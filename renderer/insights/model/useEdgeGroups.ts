import { useMemo } from 'react';
import { comboTable } from '../../../shared/edge/combos/comboTable';
import { customCombo } from '../../../shared/edge/combos/customCombo';
import { groupsOfTable } from '../../../shared/edge/combos/groupsOfTable';
import {
  type ComboQuestion,
  joinLikely,
  type LikelyCombos,
  splitLikely,
} from '../../../shared/edge/combos/likelyCombos';
import { likelyGroups } from '../../../shared/edge/combos/likelyGroups';
import type { Dimension } from '../../../shared/edge/dimension';
import { type EdgeGroup, withMinTrades } from '../../../shared/edge/edgeGroups';
import type { InsightsPrefs } from '../../../shared/edge/plan/insightsPrefs';
import { rankGroups } from '../../../shared/edge/rankGroups';
import type { PerformanceStats } from '../../../shared/stats/performanceStats';
import type { StoredTrade } from '../../../shared/trades/trade';
import { useResultUnit } from '../../journal/resultUnit';
import { useLatestAnswer } from '../../kit/background/useLatestAnswer';
import { workerTask } from '../../kit/background/useWorker';

const COMBO_SEARCH = workerTask<ComboQuestion, LikelyCombos>(
  () => new Worker(new URL('./comboSearch.worker.ts', import.meta.url), { type: 'module' }),
  { split: splitLikely, join: (found, { table }) => joinLikely(found, table) },
);

/** A combination of the trader's own, with its place among those saved. */
type CustomGroup = { position: number; group: EdgeGroup };

/** Null while they are searched for. */
type Likely = Record<'wins' | 'losses', readonly EdgeGroup[]> | null;

type GroupInputs = {
  counted: readonly StoredTrade[];
  dimensions: readonly Dimension[];
  overall: PerformanceStats;
  prefs: Pick<InsightsPrefs, 'minTrades' | 'customCombos'>;
};

export type EdgeGroups = ReturnType<typeof useEdgeGroups>;

/** Every group of the page, and those that stand out. */
export function useEdgeGroups({ counted, dimensions, overall, prefs }: GroupInputs) {
  const { value } = useResultUnit();
  const { minTrades, customCombos } = prefs;
  const usual = overall.winRate ?? 0;

  const table = useMemo(() => comboTable(counted, dimensions, value), [counted, dimensions, value]);
  // The figures of a group don't depend on how many trades it should have.
  const all = useMemo(() => groupsOfTable(table, counted, dimensions, value, 1), [table, counted, dimensions, value]);
  const byDimension = useMemo(
    () => all.map(({ dimension, groups }) => ({ dimension, groups: withMinTrades(groups, minTrades) })),
    [all, minTrades],
  );
  const ranked = useMemo(
    () =>
      rankGroups(
        byDimension.flatMap(({ groups }) => groups),
        counted.length,
      ),
    [byDimension, counted],
  );

  const asked = useMemo(
    () => ({ question: { table, minTrades }, about: { table, counted, dimensions, value, usual, minTrades } }),
    [table, counted, dimensions, value, usual, minTrades],
  );
  const { latest, isCurrent, begun, failed } = useLatestAnswer(COMBO_SEARCH, asked);
  const likely = useMemo((): Likely => {
    if (!latest) return null;
    const { answer, about } = latest;
    const groupsOf = (found: LikelyCombos['wins']) =>
      likelyGroups(found, about.table, about.counted, about.dimensions, about);
    return { wins: groupsOf(answer.wins), losses: groupsOf(answer.losses) };
  }, [latest]);

  const customGroups = useMemo(
    () =>
      customCombos.flatMap((parts, position): CustomGroup[] => {
        const group = customCombo(counted, dimensions, parts, value, minTrades);
        return group ? [{ position, group }] : [];
      }),
    [customCombos, counted, dimensions, value, minTrades],
  );
  return {
    byDimension,
    ranked,
    likely,
    isSearchUnderWay: begun,
    isLikelyCurrent: isCurrent || failed,
    hasFailed: failed,
    customGroups,
  };
}
