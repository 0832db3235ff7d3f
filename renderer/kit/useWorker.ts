import { useCallback, useSyncExternalStore } from 'react';

type WorkerState<Answer> = { answer?: Answer; failed?: true };

/** A long calculation that runs beside the page. */
export type WorkerTask<Input extends object, Answer> = {
  /** Follows the calculation of an input from now on; the last one to leave ends what isn't answered yet. */
  follow: (input: Input, onChange: () => void) => () => void;
  stateOf: (input: Input) => WorkerState<Answer>;
};

type Job<Answer> = { state: WorkerState<Answer>; followers: Set<() => void>; worker?: Worker };

const WAITING = {};

/**
 * Made once, at the top of a module: `workerTask(() => new Worker(new URL('./x.worker.ts', import.meta.url), { type:
 * 'module' }))`. The worker answers with `answerRequests`. An input is known by its identity, and its answer is kept as
 * long as it: two views of the same input share one calculation.
 */
export function workerTask<Input extends object, Answer>(start: () => Worker): WorkerTask<Input, Answer> {
  const jobs = new WeakMap<Input, Job<Answer>>();

  function run(input: Input, job: Job<Answer>): void {
    const worker = start();
    const end = (state: WorkerState<Answer>) => {
      worker.terminate();
      job.worker = undefined;
      job.state = state;
      for (const follower of job.followers) follower();
    };
    worker.onmessage = ({ data }: MessageEvent<Answer>) => end({ answer: data });
    worker.onerror = () => end({ failed: true });
    worker.postMessage(input);
    job.worker = worker;
  }

  return {
    follow(input, onChange) {
      const job: Job<Answer> = jobs.get(input) ?? { state: WAITING, followers: new Set() };
      jobs.set(input, job);
      job.followers.add(onChange);
      if (job.state === WAITING && !job.worker) run(input, job);
      return () => {
        job.followers.delete(onChange);
        if (job.followers.size > 0) return;
        job.worker?.terminate();
        job.worker = undefined;
      };
    },
    stateOf: (input) => jobs.get(input)?.state ?? WAITING,
  };
}

/**
 * The answer to an input, once it is there. A new input ends the calculation of the old one; without an input nothing
 * runs. Hold the input stable: another object is another question.
 */
export function useWorker<Input extends object, Answer>(
  task: WorkerTask<Input, Answer>,
  input: Input | null,
): WorkerState<Answer> {
  const follow = useCallback(
    (onChange: () => void) => (input ? task.follow(input, onChange) : () => {}),
    [task, input],
  );
  return useSyncExternalStore(follow, () => (input ? task.stateOf(input) : WAITING));
}
