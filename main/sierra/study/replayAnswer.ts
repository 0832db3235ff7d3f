import type { ReplayChart } from '../../../shared/settings/study';
import { isRecord } from '../../../shared/values/checks';
import { parseJson } from '../../../shared/values/parseJson';

/** What the study says about a replay command; `error` is missing when it gives none. */
export type ReplayAnswer = { id: string; ok: boolean; error?: string };

/** The name of the file in which the study on a chart answers replay commands. */
export function replayAnswerFile({ symbol, account }: Pick<ReplayChart, 'symbol' | 'account'>): string {
  return `replay__${safeName(symbol)}__${safeName(account)}.json`;
}

function safeName(text: string): string {
  return text.replace(/[^A-Za-z0-9._-]/g, '_') || '_';
}

export function readReplayAnswer(text: string): ReplayAnswer | undefined {
  const answer = parseJson(text);
  if (!isRecord(answer) || answer.kind !== 'replay' || typeof answer.id !== 'string') return undefined;
  const { id, ok, error } = answer;
  return { id, ok: ok === true, ...(typeof error === 'string' && error !== '' ? { error } : {}) };
}
