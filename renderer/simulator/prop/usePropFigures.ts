/*
 * Works out what the prop settings lead to, in three parts. The trader's record is played at once,
 * during render, while the projection of the simulated days and the sweep over several risks are
 * put to two workers. The settings are settled first and turned into a programme, which all three
 * share. The inputs are memoized step by step, so that a new question arises only when something
 * it is made of has changed.
 */
import { useMemo } from 'react';
import type { Outcomes } from '../../../shared/edge/plan/tradingPlan';
import type { DayLimits } from '../../../shared/edge/simulation/runRules';
import { type ProjectionInput, playRecord } from '../../../shared/simulator/campaign/project';
import { type RiskSweepInput, type SweepPoint, sweptDays } from '../../../shared/simulator/campaign/riskSweep';
import type { CampaignSummary } from '../../../shared/simulator/campaign/simulateCampaign';
import type { SimDays } from '../../../shared/simulator/days/simDays';
import { programmeOf, type SimPropSettings } from '../../../shared/simulator/settings/simPropSettings';
import type { StoredTrade } from '../../../shared/trades/trade';
import { useLatestAnswer } from '../../kit/background/useLatestAnswer';
import { workerTask } from '../../kit/background/useWorker';
import { useSettled, useUnlessEqual } from '../useSettled';

/**
 * The URL stands inside the Worker call because bundlers recognise the worker's file by that form.
 */
const PROJECTION = workerTask<ProjectionInput, CampaignSummary | null>(
  () => new Worker(new URL('./projection.worker.ts', import.meta.url), { type: 'module' }),
);
const SWEEP = workerTask<RiskSweepInput, SweepPoint[] | null>(
  () => new Worker(new URL('./riskSweep.worker.ts', import.meta.url), { type: 'module' }),
);

export type PropTrades = {
  /** The trader's own days. */
  record: SimDays;
  /** What the group rules leave of the trades. */
  kept: readonly StoredTrade[];
  /** With the partial exit. */
  outcomes: Outcomes;
  dayLimits: DayLimits;
  /** Of the simulated run. */
  days: SimDays;
};

/** The record and the simulated days under the firm's programme, and the simulated trades at several risks. */
export function usePropFigures(trades: PropTrades, settings: SimPropSettings) {
  const { record: recordDays, kept, outcomes, dayLimits, days } = trades;
  const settled = useSettled(settings);
  // A dependency of the record and of both questions: a new but equal object on each render would
  // replay the record and ask both workers again.
  const programme = useUnlessEqual(programmeOf(settled));
  const { unit } = settled;

  const record = useMemo(() => playRecord({ days: recordDays, programme }), [recordDays, programme]);
  const projected = useMemo(() => ({ days, programme }), [days, programme]);
  const projection = useLatestAnswer(PROJECTION, { question: projected, about: null });
  // Kept apart from the unit and the programme, so that a change to those reuses the swept days.
  const swept = useMemo(() => sweptDays(kept, dayLimits, outcomes), [kept, dayLimits, outcomes]);
  const tried = useMemo(() => ({ ...swept, unit, programme }), [swept, unit, programme]);
  const sweep = useLatestAnswer(SWEEP, { question: tried, about: null });
  // Here recordDays is the number of days in the record, not the days themselves as above.
  return { programme, record, recordDays: recordDays.ends.length, projection, sweep };
}
