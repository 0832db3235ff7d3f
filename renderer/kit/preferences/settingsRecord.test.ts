/*
 * Tests the queue of a settings record with fake timers, so that changes can be placed in the
 * middle of a save. The record shows its last answer with the pending edits applied on top, while
 * loads and saves run one after another. The tests overlap changes with slow answers, a refusal, a
 * second load and the end of the page, then compare what is shown with what was stored or sent.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { settingsRecord } from './settingsRecord';

type Risk = { unit: string; use: string; estimate: boolean };

beforeEach(() => vi.useFakeTimers());
afterEach(() => vi.useRealTimers());

/** A back end that answers after 1.2 seconds and refuses the unit "miles". */
function slowRecord() {
  const back = { stored: { unit: 'trade', use: 'noStop', estimate: true } };
  const answer = async (): Promise<Risk> => {
    await new Promise((resolve) => setTimeout(resolve, 1200));
    return { ...back.stored };
  };
  const record = settingsRecord<Risk>(answer, async (next) => {
    // Refused at once, without the delay, and before anything is stored.
    if (next.unit === 'miles') return Promise.reject(new Error('Invalid risk settings'));
    back.stored = next;
    return answer();
  });
  const set = (fields: Partial<Risk>) => record.change((now) => ({ ...now, ...fields }));
  return { back, record, set };
}

it('stores every change made while the answers to earlier ones are still to come', async () => {
  const { back, record, set } = slowRecord();
  void record.load();
  await vi.advanceTimersByTimeAsync(1200);

  void set({ unit: 'ticks' });
  await vi.advanceTimersByTimeAsync(600);
  void set({ use: 'always' });
  // Now 1500 ms after the first change: its save was answered at 1200, and the second is under way
  // until 2400. The third has to wait for that.
  await vi.advanceTimersByTimeAsync(900);
  void set({ estimate: false });

  const wanted = { unit: 'ticks', use: 'always', estimate: false };
  expect(record.shown().value).toEqual(wanted);
  await vi.advanceTimersByTimeAsync(5000);
  expect(back.stored).toEqual(wanted);
  expect(record.shown().value).toEqual(wanted);
});

it('shows the stored value again after a refusal, which spoils no later change', async () => {
  const { back, record, set } = slowRecord();
  void record.load();
  await vi.advanceTimersByTimeAsync(1200);

  // The expectation is attached before the timers run, so that the rejection finds a handler when
  // it comes.
  const refused = expect(set({ unit: 'miles' })).rejects.toThrow('Invalid risk settings');
  void set({ estimate: false });
  expect(record.shown().value).toEqual({ unit: 'miles', use: 'noStop', estimate: false });
  await vi.advanceTimersByTimeAsync(5000);
  await refused;
  // Dropping the refused edit brings "trade" back, while the later edit is applied to the last
  // answer and still counts.
  expect(record.shown().value).toEqual({ unit: 'trade', use: 'noStop', estimate: false });
  expect(back.stored).toEqual({ unit: 'trade', use: 'noStop', estimate: false });
});

it('counts a change that is still being saved when the card is left and opened again', async () => {
  const { record, set } = slowRecord();
  void record.load();
  await vi.advanceTimersByTimeAsync(1200);
  void set({ unit: 'ticks' });
  // This load waits behind the save of "ticks", so its answer already holds that unit and can't
  // undo it.
  void record.load();
  void set({ use: 'always' });
  await vi.advanceTimersByTimeAsync(5000);
  expect(record.shown().value).toEqual({ unit: 'ticks', use: 'always', estimate: true });
});

it('sends every change that still waits for its turn when the page ends, and those that its fields make then', async () => {
  let endPage = () => {};
  // The record adds its `pagehide` listener while it is created, so the stub is needed only until
  // then.
  vi.stubGlobal('addEventListener', (_: string, listener: () => void) => {
    endPage = listener;
  });
  // Never answers, so the removal of `b` stays in the queue behind that of `a`.
  const save = vi.fn(() => new Promise<string[]>(() => {}));
  const record = settingsRecord(async () => ['a', 'b', 'c', 'd'], save);
  vi.unstubAllGlobals();
  await record.load();
  const remove = (name: string) => void record.change((now) => now.filter((other) => other !== name));
  remove('a');
  remove('b');
  await vi.advanceTimersByTimeAsync(0);
  expect(save).toHaveBeenCalledTimes(1);

  endPage();
  // The unanswered removal of `a` is sent again first; `b` then builds on its result, not on an
  // answer.
  expect(save).toHaveBeenLastCalledWith(['c', 'd'], ['b', 'c', 'd']);
  // After the end of the page a change skips the queue and is sent within the call itself.
  remove('c');
  expect(save).toHaveBeenLastCalledWith(['d'], ['c', 'd']);
});

it('saves nothing over settings that could not be read', async () => {
  const save = vi.fn();
  const record = settingsRecord<{ startMinute: number }>(() => Promise.reject(new Error('Locked')), save);
  // Resolves although the read was refused: the record notes the failure and has no value to build
  // a save on.
  await record.load();
  await record.change((now) => ({ ...now, startMinute: 0 }));
  expect(save).not.toHaveBeenCalled();
});
