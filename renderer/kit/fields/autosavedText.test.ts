/*
 * Tests the autosaving of texts without a page: fake timers let the delays pass on command, and
 * `save` stands in for the store. Each call of it lands in `sent` and stays open until the test
 * lets it succeed or fail, so a test can type, leave or save again while one is on its way. `show`
 * plays a box that appears on the page, and `leave` its going away.
 */
import { afterEach, beforeEach, expect, it, onTestFinished, vi } from 'vitest';
import { type AutosavedText, autosavedText, MAX_SAVE_DELAY_MS, SAVE_DELAY_MS, saveTexts } from './autosavedText';

type Sent = { text: string; succeed: () => Promise<void>; fail: () => Promise<void> };

let sent: Sent[];
let keys = 0;

beforeEach(() => {
  vi.useFakeTimers();
  vi.spyOn(console, 'error').mockImplementation(() => {});
  sent = [];
});
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

function save(text: string): Promise<void> {
  return new Promise((resolve, reject) => {
    // Advancing by 0 ms lets what waits on the promise run, so the status is up to date when the
    // test goes on.
    const settle = async (end: () => void) => {
      end();
      await vi.advanceTimersByTimeAsync(0);
    };
    sent.push({ text, succeed: () => settle(resolve), fail: () => settle(() => reject(new Error('refused'))) });
  });
}

/**
 * Does what a box on the page does: gets the shared text of its key, opens it, and hands over its
 * way of saving and what its record holds.
 */
function show(key: string, stored = ''): { box: AutosavedText; leave: () => void } {
  const box = autosavedText(key, stored);
  const leave = box.open();
  box.saveWith(save);
  box.take(stored);
  return { box, leave };
}

/** The next failure that nothing catches, which would fail the test run otherwise. */
function uncaughtFailure(): Promise<unknown> {
  // The test runner's own listeners are put aside, or they would count the expected failure
  // against the run; they return when the test is over. Call this before the save fails.
  const usual = process.rawListeners('unhandledRejection');
  process.removeAllListeners('unhandledRejection');
  onTestFinished(() => {
    process.removeAllListeners('unhandledRejection');
    for (const listener of usual) process.on('unhandledRejection', (...args) => Reflect.apply(listener, process, args));
  });
  return new Promise((resolve) => process.once('unhandledRejection', resolve));
}

/**
 * Texts are kept by key beyond a single test, so `keys` is not reset: a key used twice would bring
 * along the text of an earlier test.
 */
const newKey = () => `text ${++keys}`;
const texts = () => sent.map(({ text }) => text);

it('saves after the last key, and again what was typed meanwhile', async () => {
  const { box } = show(newKey());
  box.change('a');
  vi.advanceTimersByTime(SAVE_DELAY_MS - 1);
  box.change('ab');
  // The second key has started the wait anew; counted from the first, the save would have gone out
  // by now.
  vi.advanceTimersByTime(SAVE_DELAY_MS - 1);
  expect(texts()).toEqual([]);
  vi.advanceTimersByTime(1);
  expect(box.read()).toEqual({ text: 'ab', status: 'saving' });

  box.change('abc');
  await sent[0]?.succeed();
  expect(box.read().status).toBe('unsaved');
  vi.advanceTimersByTime(SAVE_DELAY_MS);
  await sent[1]?.succeed();
  expect(box.read().status).toBe('saved');
  expect(texts()).toEqual(['ab', 'abc']);
});

it('saves also while the typing never pauses', () => {
  const { box } = show(newKey());
  // Each key comes before the usual delay is over and puts it off, so the longest delay has to
  // step in: after four steps it sends four letters, after eight steps eight. The ninth letter is
  // still waiting at the end.
  const step = MAX_SAVE_DELAY_MS / 4;
  for (let typed = 1; typed <= 9; typed += 1) {
    box.change('a'.repeat(typed));
    vi.advanceTimersByTime(step);
  }
  expect(texts()).toEqual(['aaaa', 'aaaaaaaa']);
});

it('sends nothing for a letter typed and deleted, and says that all is saved', () => {
  const { box } = show(newKey(), 'a');
  box.change('ab');
  box.change('a');
  // Waits the delay out to show that no save is left over from the letter that was deleted.
  vi.advanceTimersByTime(SAVE_DELAY_MS);
  expect(box.read().status).toBe('saved');
  expect(texts()).toEqual([]);
});

it('takes what the record holds now, but never over something that is being typed', async () => {
  const { box } = show(newKey(), 'old');
  box.take('from elsewhere');
  expect(box.read()).toEqual({ text: 'from elsewhere', status: 'saved' });
  box.change('typed');
  box.take('later');
  expect(box.read().text).toBe('typed');
  // Back at the old text, the record holds another one by now.
  box.change('from elsewhere');
  box.flush();
  // This text was the record's once, but "later" has replaced it there, so it has to be sent
  // again.
  expect(texts()).toEqual(['from elsewhere']);
});

it('goes on with the text that was on its way when its box went away', async () => {
  const key = newKey();
  const first = show(key);
  first.box.change('abc');
  first.leave();
  expect(texts()).toEqual(['abc']);

  const second = show(key);
  // The record handed to the second box is still the empty one; the text on its way has to win
  // over it.
  expect(second.box.read()).toEqual({ text: 'abc', status: 'saving' });
  second.box.change(`${second.box.read().text}d`);
  await sent[0]?.succeed();
  second.leave();
  expect(texts()).toEqual(['abc', 'abcd']);
  await sent[1]?.succeed();
  expect(show(key, 'abcd').box.read()).toEqual({ text: 'abcd', status: 'saved' });
});

it('keeps a text that was refused after its box had gone, lets the page tell, and sends it with the next chance', async () => {
  const uncaught = uncaughtFailure();
  const key = newKey();
  const first = show(key);
  first.box.change('abc');
  first.leave();
  await sent[0]?.fail();
  expect(await uncaught).toEqual(new Error('refused'));

  // The record again says empty, yet the refused text is kept and marked as failed rather than
  // dropped.
  const second = show(key);
  expect(second.box.read()).toEqual({ text: 'abc', status: 'failed' });
  second.box.flush();
  expect(texts()).toEqual(['abc', 'abc']);
});

it('saves all that was refused once there is room for it', async () => {
  for (const text of ['one', 'two']) {
    const { box } = show(newKey());
    box.change(text);
    box.flush();
    await sent.at(-1)?.fail();
  }
  saveTexts();
  // The first two entries are the refused attempts. The order of the new ones is left open.
  expect(texts().slice(2)).toEqual(expect.arrayContaining(['one', 'two']));
});

it('passes over a save that fails after a newer one was sent', async () => {
  const { box } = show(newKey());
  box.change('a');
  box.flush();
  box.change('ab');
  box.flush();
  // The answers come in reverse: "ab" is stored before "a" fails. The late failure concerns a text
  // already replaced, so the status stays and the flush has nothing to send.
  await sent[1]?.succeed();
  await sent[0]?.fail();
  expect(box.read().status).toBe('saved');
  box.flush();
  expect(texts()).toEqual(['a', 'ab']);
});

it('shows in every box what is typed in one, and saves it once', async () => {
  const key = newKey();
  expect(autosavedText(key, '')).toBe(autosavedText(key, ''));
  const small = show(key);
  const large = show(key);
  large.box.change('abc');
  expect(small.box.read().text).toBe('abc');
  large.leave();
  await sent[0]?.succeed();
  // The small box's record was not read again since.
  show(key, '');
  // The outdated empty record of the third box must neither clear the text nor cause another save.
  small.leave();
  expect(small.box.read().text).toBe('abc');
  expect(texts()).toEqual(['abc']);
});

it('sends with the closing page whatever is not known to be stored', () => {
  const { box } = show(newKey());
  box.change('a');
  box.flush();
  // Nothing has confirmed the "a" that is on its way, so it goes out again at each call; waiting
  // for the answer is no option once the page closes.
  box.sendLast();
  box.sendLast();
  expect(texts()).toEqual(['a', 'a', 'a']);
});
