import { kestrune } from '../../../bridge/client';
import type { ReplayChart, ReplayRequest, ReplayResult } from '../../../shared/settings/study';
import { chartChoices, refOf } from './chartChoices';

export type ReplayFailure = Extract<ReplayResult, { ok: false }>;

/** The chart that was replayed last, from whichever page: the one to bring back to live data. */
let lastReplayed: ReplayChart | null = null;

/** Has Sierra Chart replay a chart from a moment. */
export async function goTo(request: ReplayRequest): Promise<ReplayResult> {
  const answer = await kestrune.startScReplay(request).catch(failureOf);
  if (answer.ok) lastReplayed = request.chart;
  return answer;
}

/** Ends the replay of the chart that was replayed last, or else of all that could show the symbols. */
export async function backToLive(symbols: readonly string[], account: string | undefined): Promise<ReplayResult> {
  const remembered = lastReplayed;
  const targets = remembered ? [remembered] : await chartsFor(symbols, account).catch(failureOf);
  if (!Array.isArray(targets)) return targets;
  if (targets.length === 0) return { ok: false, reason: 'notConnected', message: 'Sierra Chart isn’t connected.' };

  let result: ReplayResult = { ok: true };
  for (const chart of targets) {
    const answer = await kestrune.stopScReplay(chart).catch(failureOf);
    if (!answer.ok) result = answer;
  }
  // A chart that was closed meanwhile would stand in the way of the others for ever.
  const isOver = result.ok || result.reason === 'notConnected';
  if (isOver && lastReplayed === remembered) lastReplayed = null;
  return result;
}

async function chartsFor(symbols: readonly string[], account: string | undefined): Promise<ReplayChart[]> {
  return chartChoices(await kestrune.getReplayCharts(), symbols, account).map(refOf);
}

/** A request that got no answer, as an answer that says so. */
export function failureOf(error: unknown): ReplayFailure {
  return { ok: false, reason: 'failed', message: error instanceof Error ? error.message : String(error) };
}
