import { useState } from 'react';
import { useWorker, type WorkerTask } from './useWorker';

/** A question for a worker, and what is needed to read its answer. Hold it stable: another object is another question. */
export type Asked<Question extends object, About> = { question: Question; about: About };

export type LatestAnswer<Answer, About> = {
  /** The last answer that came, with what it was about; it stays while a newer one is on its way. */
  latest: { answer: Answer; about: About } | null;
  /** Whether it answers the question asked now. */
  isCurrent: boolean;
  /** Whether the work on it is under way, or done. */
  begun: boolean;
  failed: boolean;
};

/** Like `useWorker`, for what shows the last answer until the next one is there. Null asks nothing for now. */
export function useLatestAnswer<Question extends object, Answer, About>(
  task: WorkerTask<Question, Answer>,
  asked: Asked<Question, About> | null,
): LatestAnswer<Answer, About> {
  const { begun = false, answer, failed = false } = useWorker(task, asked?.question ?? null);
  const [last, setLast] = useState<{ answer: Answer; about: About } | null>(null);
  const isCurrent = asked !== null && answer !== undefined;
  if (!isCurrent) return { latest: failed ? null : last, isCurrent, begun, failed };
  if (last?.about === asked.about && last.answer === answer) return { latest: last, isCurrent, begun, failed };
  const latest = { answer, about: asked.about };
  setLast(latest);
  return { latest, isCurrent, begun, failed };
}
