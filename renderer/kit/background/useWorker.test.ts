/*
 * Checks how `workerTask` and `answerOf` share, split, end and restart calculations, without
 * running a real worker. `fakeWorkers` gives a `start` function for the task and a `started` list,
 * in which each fake worker records what it was posted and whether it was terminated. A test first
 * follows or prepares an input, then plays the worker's part through `begin`, `answer` or `fail`,
 * which call whatever handlers the task has set by then.
 */
import { expect, it, vi } from 'vitest';
import { answerOf, workerTask } from './useWorker';

function fakeWorkers() {
  const started: {
    posted: unknown[];
    ended: boolean;
    begin: () => void;
    answer: (data: unknown) => void;
    fail: () => void;
  }[] = [];
  const start = (): Worker => {
    const worker = Object.assign(new EventTarget(), {
      onmessage: null as Worker['onmessage'],
      onerror: null as Worker['onerror'],
      onmessageerror: null,
      // `seen` is declared further down, which works because nothing posts before `start` has
      // returned.
      postMessage: (input: unknown) => void seen.posted.push(input),
      terminate: () => {
        seen.ended = true;
      },
    });
    const tell = (data: unknown) => worker.onmessage?.call(worker, new MessageEvent('message', { data }));
    const answer = (answer: unknown) => tell({ answer });
    const fail = () => void worker.onerror?.call(worker, new Event('error') as ErrorEvent);
    const seen: (typeof started)[number] = {
      posted: [],
      ended: false,
      begin: () => tell({ begun: true }),
      answer,
      fail,
    };
    started.push(seen);
    return worker;
  };
  return { started, start };
}

it('works an input out once for all that follow it, and keeps the answer', () => {
  const { started, start } = fakeWorkers();
  const task = workerTask<number[], number>(start);
  const input = [1, 2];
  const changes = [vi.fn(), vi.fn()];
  const leave = changes.map((change) => task.follow(input, change));
  started[0]?.answer(3);
  expect(changes.map((change) => change.mock.calls.length)).toEqual([1, 1]);
  for (const end of leave) end();
  // Leaving after the answer doesn't reset the job, so this late follower finds 3 and starts no
  // second worker.
  task.follow(input, vi.fn());
  expect(task.stateOf(input)).toMatchObject({ answer: 3 });
  expect(started).toHaveLength(1);
});

it('ends what nobody follows any more, and begins it again when asked anew', () => {
  const { started, start } = fakeWorkers();
  const task = workerTask<number[], number>(start);
  const [old, input] = [[1], [2]];
  const leave = task.follow(old, vi.fn());
  leave();
  task.follow(input, vi.fn());
  expect(started.map(({ posted, ended }) => [posted[0], ended])).toEqual([
    [old, true],
    [input, false],
  ]);
  // Leaving unanswered work set its job back to waiting without workers, so `old` needs a third
  // one.
  task.follow(old, vi.fn());
  expect(started).toHaveLength(3);
});

it('works the parts of an input out side by side, and is done with the last of them', () => {
  const { started, start } = fakeWorkers();
  const task = workerTask<number[], number[]>(start, {
    // 6000 trades at 5000 a part ask for two parts at most, but this `split` ignores that number
    // and cuts one part per element, so the result doesn't hang on the machine's processors.
    tradesOf: () => 6000,
    split: (input) => input.map((number) => [number]),
    join: (answers) => answers.flat(),
  });
  const [input, change] = [[1, 2], vi.fn()];
  task.follow(input, change);
  expect(started.map(({ posted }) => posted[0])).toEqual([[1], [2]]);
  started[1]?.begin();
  started[1]?.answer([20]);
  expect(change).not.toHaveBeenCalled();
  started[0]?.begin();
  expect(task.stateOf(input)).toEqual({ begun: true });
  // The second part answered first; answers are stored by place, so the join gives [10, 20].
  started[0]?.answer([10]);
  expect(task.stateOf(input)).toMatchObject({ answer: [10, 20] });
  expect(started.map(({ ended }) => ended)).toEqual([true, true]);
});

it('promises the answer, and begins a failed calculation anew when it is asked again', async () => {
  const { started, start } = fakeWorkers();
  const task = workerTask<number[], number>(start);
  const input = [1, 2];
  const { signal } = new AbortController();
  const first = answerOf(task, input, signal);
  // The failure makes `answerOf` leave as the last follower, which resets the job, so the next
  // call starts a second worker.
  started[0]?.fail();
  await expect(first).rejects.toThrow();
  const second = answerOf(task, input, signal);
  started[1]?.answer(3);
  expect(await second).toBe(3);
  expect(await answerOf(task, input, signal)).toBe(3);
  expect(started).toHaveLength(2);
});

it('starts workers while their input is still being made, and others for those that failed', () => {
  const { started, start } = fakeWorkers();
  const task = workerTask<number[], number>(start);
  task.prepare(1);
  task.prepare(1);
  expect(started).toHaveLength(1);
  task.follow([1], vi.fn());
  expect(started.map(({ posted }) => posted)).toEqual([[[1]]]);

  task.prepare(1);
  // A prepared worker that fails takes itself off the list, so [2] goes to a third one.
  started[1]?.fail();
  task.follow([2], vi.fn());
  expect(started.map(({ posted }) => posted)).toEqual([[[1]], [], [[2]]]);
});
