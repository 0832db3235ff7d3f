/*
 * Turns the answer to a replay request into one line: nothing before there is an answer, an alert
 * for a failure, a status for a success.
 */
import type { ReplayResult } from '../../../shared/settings/study';

type ResultLineProps = { answer: ReplayResult | null; success?: string };

/** What became of a request to Sierra Chart. */
export function ResultLine({ answer, success }: ResultLineProps) {
  if (answer === null) return null;
  if (!answer.ok) {
    return (
      <p role="alert" className="error">
        {answer.message}
      </p>
    );
  }
  // Loading goes before the success text, as the chart hasn't reached the moment yet.
  const text = answer.loading
    ? 'Sierra Chart is loading the replay on every chart. It stops paused at that moment when it’s ready.'
    : success;
  return text ? <p role="status">{text}</p> : null;
}
