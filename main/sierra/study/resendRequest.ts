import type { ResendState, StudyChart } from '../../../shared/settings/study';
import { chartKey } from '../../../shared/settings/study';

const RESEND_MS = 30_000;

/** The trader's request to the connected charts to write their fills again. */
export type ResendRequest = {
  id: string;
  at: number;
  asked: ReadonlySet<string>;
  added: number;
  allAnswered: boolean;
  done: boolean;
};

export function newResendRequest(now: number, charts: readonly StudyChart[]): ResendRequest {
  const asked = new Set(charts.filter((chart) => chart.connected).map(chartKey));
  return { id: String(now), at: now, asked, added: 0, allAnswered: false, done: asked.size === 0 };
}

/** Ends one look after the last answer, so that the fills written with it are still read as asked for. */
export function advanceResend(request: ResendRequest, now: number, charts: readonly StudyChart[]): void {
  if (request.allAnswered || now - request.at >= RESEND_MS) {
    request.done = true;
    return;
  }
  const { answered, asked } = resendState(request, charts);
  request.allAnswered = answered === asked;
}

export function resendState(request: ResendRequest, charts: readonly StudyChart[]): ResendState {
  const { id, asked, added, done } = request;
  const countAsked = (fits: (chart: StudyChart) => boolean) =>
    new Set(
      charts
        .filter(fits)
        .map(chartKey)
        .filter((key) => asked.has(key)),
    ).size;
  return {
    id,
    asked: asked.size,
    answered: countAsked((chart) => chart.resent === id),
    added,
    done,
    outdated: countAsked((chart) => chart.resent === undefined),
  };
}
