import { useCallback, useSyncExternalStore } from 'react';
import type { WorkerMessage } from './answerRequests';

type WorkerState<Answer> = {
  /** The work is under way. A worker gets its input only once the page has a free moment. */
  begun?: true;
  answer?: Answer;
  failed?: true;
};

/** A long calculation that runs beside the page. */
export type WorkerTask<Input extends object, Answer> = {
  /** Follows the calculation of an input from now on; the last one to leave ends what isn't answered yet. */
  follow: (input: Input, onChange: () => void) => () => void;
  stateOf: (input: Input) => WorkerState<Answer>;
  /** For an input of so many trades that is still being made: its workers start meanwhile. */
  prepare: (trades: number) => void;
};

/** How a calculation is cut into parts that run side by side, and their answers made one. */
type Sharing<Input, Answer> = {
  tradesOf: (input: Input) => number;
  split: (input: Input, parts: number) => Input[];
  join: (answers: Answer[], input: Input) => Answer;
};

type Job<Answer> = { state: WorkerState<Answer>; followers: Set<() => void>; workers: Worker[] };

const WAITING = {};
/** Leaves half of the processors to the page and the rest of the PC. */
const MOST_WORKERS = Math.min(4, Math.ceil(navigator.hardwareConcurrency / 2));
/** A part with fewer is done before another worker has begun. */
const TRADES_A_PART = 5000;

/**
 * Made once, at the top of a module: `workerTask(() => new Worker(new URL('./x.worker.ts', import.meta.url), { type:
 * 'module' }))`. The worker answers with `answerRequests`. An input is known by its identity, and its answer is kept as
 * long as it: two views of the same input share one calculation.
 */
export function workerTask<Input extends object, Answer>(
  start: () => Worker,
  sharing?: Sharing<Input, Answer>,
): WorkerTask<Input, Answer> {
  const jobs = new WeakMap<Input, Job<Answer>>();
  /** Started, and without an input so far. */
  const prepared: Worker[] = [];

  function run(input: Input, job: Job<Answer>): void {
    const parts = sharing ? sharing.split(input, partsFor(sharing.tradesOf(input))) : [input];
    const answers: Answer[] = [];
    let waiting = parts.length;
    let open = parts.length;
    const tell = (state: WorkerState<Answer>) => {
      job.state = state;
      for (const follower of job.followers) follower();
    };
    const end = (state: WorkerState<Answer>) => {
      stop(job);
      tell({ begun: true, ...state });
    };
    job.workers = parts.map((part, place) => {
      const worker = prepared.pop() ?? start();
      worker.onmessage = ({ data }: MessageEvent<WorkerMessage<Answer>>) => {
        if ('begun' in data) {
          waiting -= 1;
          if (waiting === 0) tell({ begun: true });
          return;
        }
        answers[place] = data.answer;
        open -= 1;
        if (open === 0) end({ answer: sharing ? sharing.join(answers, input) : data.answer });
      };
      worker.onerror = () => end({ failed: true });
      worker.postMessage(part);
      return worker;
    });
  }

  return {
    follow(input, onChange) {
      const job: Job<Answer> = jobs.get(input) ?? { state: WAITING, followers: new Set(), workers: [] };
      jobs.set(input, job);
      job.followers.add(onChange);
      if (!isDone(job) && job.workers.length === 0) run(input, job);
      return () => {
        job.followers.delete(onChange);
        // What failed is begun anew when it is asked for again.
        if (job.followers.size > 0 || 'answer' in job.state) return;
        stop(job);
        job.state = WAITING;
      };
    },
    stateOf: (input) => jobs.get(input)?.state ?? WAITING,
    prepare(trades) {
      const parts = sharing ? partsFor(trades) : 1;
      while (prepared.length < parts) {
        const worker = start();
        prepared.push(worker);
        // Whoever needs it then starts another, and is told when that fails too.
        worker.onerror = () => prepared.splice(prepared.indexOf(worker), 1);
      }
    },
  };
}

function partsFor(trades: number): number {
  return Math.max(1, Math.min(MOST_WORKERS, Math.ceil(trades / TRADES_A_PART)));
}

function isDone({ state }: Pick<Job<unknown>, 'state'>): boolean {
  return 'answer' in state || state.failed === true;
}

function stop(job: Pick<Job<unknown>, 'workers'>): void {
  for (const worker of job.workers) worker.terminate();
  job.workers = [];
}

/** The answer to an input. Once the signal has ended its calculation, none comes any more. */
export function answerOf<Input extends object, Answer>(
  task: WorkerTask<Input, Answer>,
  input: Input,
  signal: AbortSignal,
): Promise<Answer> {
  return new Promise((resolve, reject) => {
    const look = () => {
      const { answer, failed } = task.stateOf(input);
      if (answer === undefined && !failed) return;
      leave();
      if (answer === undefined) reject(new Error('A calculation beside the page failed'));
      else resolve(answer);
    };
    const leave = task.follow(input, look);
    signal.addEventListener('abort', leave, { once: true });
    look();
  });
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
