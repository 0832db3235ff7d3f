import { useState } from 'react';
import { useWorker, type WorkerState, type WorkerTask } from './useWorker';

/** As `useWorker`, but the last answer stays until the next one is there: figures change without going away. */
export function useLastAnswer<Input extends object, Answer>(
  task: WorkerTask<Input, Answer>,
  input: Input | null,
): WorkerState<Answer> & { waiting: boolean } {
  const { answer, failed } = useWorker(task, input);
  const [last, setLast] = useState<Answer | undefined>(answer);
  const next = answer === undefined && input && !failed ? last : answer;
  if (next !== last) setLast(() => next);
  return { answer: next, failed, waiting: input !== null && answer === undefined && !failed };
}
