/*
 * Starts and stops chart replays by exchanging files with the study. A request is first checked:
 * the time, then the chart's connection and study version, then market depth if asked for; the
 * first failure is returned as a refusal, and nothing is written. After that, ask writes a command
 * under a new id and polls the chart's answer file until a reply with that id settles the matter
 * or time runs out. Expected failures come back as results with a message for the trader, while a
 * command that can't be written rejects.
 */
import { readFile } from 'node:fs/promises';
import { join } from 'node:path';
import {
  REPLAY_STUDY_VERSION,
  type ReplayChart,
  type ReplayRefusal,
  type ReplayRequest,
  type ReplayResult,
  type StudyChart,
} from '../../../shared/settings/study';
import { versionAtLeast } from '../../../shared/settings/versionAtLeast';
import { instantInZone } from '../../../shared/time/zoneTime';
import { validTime } from '../../../shared/trades/draft';
import { whenFree } from '../../platform/fileSteps';
import { pause } from '../../platform/pause';
import type { Journal } from '../../store/database';
import { platformZone } from '../../store/platformZone';
import { sendReplayCommand } from './commandsFile';
import { bestDepth, depthMessage, depthSpans } from './marketDepth';
import { type ReplayAnswer, readReplayAnswer, replayAnswerFile } from './replayAnswer';
import { studyCharts } from './studyCharts';

const STEP_MS = 250;
const ANSWER_MS = 15_000;
/**
 * 15,000 / 250 gives 60 looks at the answer file, and loading gets 5000 / 250 = 20 of them.
 */
const ANSWER_STEPS = ANSWER_MS / STEP_MS;
const LOADING_STEPS = 5000 / STEP_MS;

type Refusal = Extract<ReplayResult, { ok: false }>;

/** Has Sierra Chart replay a chart from a moment on the platform's clock. */
export async function startScReplay(journal: Journal, { chart, at, checkDepth }: ReplayRequest): Promise<ReplayResult> {
  const zone = platformZone(journal);
  // NaN stands for both a malformed text and a time without an instant, so one check below covers
  // them.
  const moment = validTime(at) ? instantInZone(at, zone) : Number.NaN;
  if (!Number.isFinite(moment)) return refusal('failed', 'That time isn’t a valid time.');
  // Comes before the depth check, so that no depth is read for a chart that can't replay anyway.
  const unready = await readyChart(journal, chart);
  if (unready) return unready;
  if (checkDepth) {
    const depth = bestDepth(await depthSpans(chart.folder, chart.symbol, moment), moment);
    if (!depth.ok) return refusal('noDepth', depthMessage(depth, depth.symbol ?? chart.symbol, at, zone));
  }
  return ask(chart, { action: 'start', at: new Date(moment).toISOString() });
}

/** Has a chart go back to live data. */
export async function stopScReplay(journal: Journal, chart: ReplayChart): Promise<ReplayResult> {
  // An undefined from readyChart means ready; only then is the command sent.
  return (await readyChart(journal, chart)) ?? ask(chart, { action: 'stop' });
}

/** The charts that a replay can be asked of. */
export function replayCharts(journal: Journal): Promise<StudyChart[]> {
  return studyCharts(journal, Date.now());
}

/** Why the chart can't take a command now, or undefined when it can. */
async function readyChart(journal: Journal, { symbol, account, folder }: ReplayChart): Promise<Refusal | undefined> {
  // A line break would add lines of its own to the commands file.
  if (/[\r\n]/.test(symbol + account)) return refusal('failed', 'That chart isn’t valid.');
  // All three must match, since the same symbol can run under another account or in another
  // folder.
  const chart = (await replayCharts(journal)).find(
    (running) => running.symbol === symbol && running.account === account && running.folder === folder,
  );
  // A chart that isn't in the list at all is treated like one that lost its connection.
  if (!chart?.connected) {
    return refusal(
      'notConnected',
      `Sierra Chart isn’t connected for ${symbol} (${account}). Open the chart with the Kestrune Fillwire study on it.`,
    );
  }
  if (!versionAtLeast(chart.version, REPLAY_STUDY_VERSION)) {
    return refusal(
      'oldStudy',
      `The study on the ${symbol} chart is version ${chart.version || 'unknown'}; this needs ${REPLAY_STUDY_VERSION} or later. Install the new study (Settings → Sierra Chart).`,
    );
  }
  return undefined;
}

let lastId = 0;

/** Writes the command and waits for the study's answer to it. */
async function ask(
  chart: ReplayChart,
  command: { action: 'start'; at: string } | { action: 'stop' },
): Promise<ReplayResult> {
  // Ids must keep rising, because sendReplayCommand drops a command whose id is lower than the
  // last one's. If the last was 1000 and the clock now says 900, this gives 1001; two commands in
  // one millisecond differ as well.
  lastId = Math.max(lastId + 1, Date.now());
  const id = String(lastId);
  const { symbol, account, folder } = chart;
  // The study may be reading the commands file at this moment.
  await whenFree(() => sendReplayCommand(folder, { id, symbol, account, ...command }), ANSWER_MS);

  const answerFile = join(folder, replayAnswerFile(chart));
  let loadingSince: number | null = null;
  // Counting begins once the command is written, so time spent waiting for a locked file doesn't
  // shorten the wait for an answer.
  for (let step = 1; step <= ANSWER_STEPS; step += 1) {
    await pause(STEP_MS);
    const answer = await readAnswer(answerFile);
    // No readable answer yet, or one left from an earlier command: look again.
    if (answer?.id !== id) continue;
    if (answer.ok) return { ok: true };
    if (answer.error !== 'starting') return failed(symbol, command.action, answer);
    // Keeps the first step at which loading was seen. From step 5, the wait ends at step 25 unless
    // a final answer comes sooner.
    loadingSince ??= step;
    if (step - loadingSince >= LOADING_STEPS) return { ok: true, loading: true };
  }
  // Loading first seen after step 40 can't reach its 20 steps within the 60, but the study did
  // take the command.
  if (loadingSince !== null) return { ok: true, loading: true };
  return refusal(
    'noAnswer',
    `Sierra Chart didn’t answer. Check that it’s open with the Kestrune Fillwire study ${REPLAY_STUDY_VERSION} on the ${symbol} chart.`,
  );
}

function failed(symbol: string, action: 'start' | 'stop', { error }: ReplayAnswer): Refusal {
  return error === 'noData'
    ? refusal(
        'noData',
        `The ${symbol} chart doesn’t go back to that time. Load more days on the chart (Chart Settings → Days to Load) and try again.`,
      )
    : refusal('failed', `Sierra Chart couldn’t ${action} the replay on the ${symbol} chart.`);
}

/** Nothing while the file is missing or being written. */
async function readAnswer(path: string): Promise<ReplayAnswer | undefined> {
  try {
    return readReplayAnswer(await readFile(path, 'utf8'));
  } catch {
    // Makes a failed read look like no answer, so ask simply tries again at its next step.
    return undefined;
  }
}

function refusal(reason: ReplayRefusal, message: string): Refusal {
  return { ok: false, reason, message };
}
