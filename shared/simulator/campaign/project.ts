import type { SimDays } from '../days/simDays';
import { accountDays } from './accountDays';
import { type CampaignRun, runCampaign } from './runCampaign';
import { type CampaignSummary, type Programme, simulateCampaign } from './simulateCampaign';

export const RUNS = 1000;
export const SEED = 20261008;

export type ProjectionInput = { days: SimDays; programme: Programme };

/** Where the simulated days lead under a firm's rules. */
export function project({ days, programme }: ProjectionInput): CampaignSummary | null {
  return simulateCampaign(days, programme, { runs: RUNS, seed: SEED });
}

/** The trader's own days in their order, once; null without any. */
export function playRecord({ days, programme }: ProjectionInput): CampaignRun | null {
  const { evaluation, funded, costs, limits } = programme;
  const maxTotalDays = days.ends.length;
  if (maxTotalDays === 0) return null;
  let next = 0;
  return runCampaign(
    accountDays(evaluation, days),
    accountDays(funded, days),
    costs,
    { ...limits, maxTotalDays },
    () => next++,
  );
}
