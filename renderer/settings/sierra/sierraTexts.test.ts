/*
 * Checks the wording of ages, of re-sending and of measuring, mostly at the points where the text
 * changes. Ages are counted from a fixed NOW, so the results don't depend on the machine's clock.
 */
import { expect, it } from 'vitest';
import { jobText } from './jobText';
import { ago, resendText } from './studyTexts';

const NOW = Date.parse('2026-06-10T15:00:00Z');

it.each([
  { seconds: -5, text: '0 s ago' },
  { seconds: 59, text: '59 s ago' },
  { seconds: 60, text: '1 min ago' },
  { seconds: 90, text: '2 min ago' },
  { seconds: 3599, text: '60 min ago' },
])('writes $seconds seconds as "$text"', ({ seconds, text }) => {
  expect(ago(new Date(NOW - seconds * 1000).toISOString(), NOW)).toBe(text);
});

// 3600 seconds is the first age written as a timestamp. A time that can't be parsed gives NaN,
// which passes through Math.max and becomes the dash.
it('writes an earlier time out, and a missing one as a dash', () => {
  expect(ago('2026-06-10T14:00:00Z', NOW)).toMatch(/2026/);
  expect(ago('', NOW)).toBe('—');
});

/**
 * A finished request that both charts answered without adding a trade; each case overrides only
 * what it is about.
 */
const ASKED = { id: 'a', asked: 2, answered: 2, added: 0, done: true, outdated: 0 };

it.each([
  { resend: { ...ASKED, answered: 1, done: false }, text: 'Asked 2 charts… 1 answered so far.' },
  { resend: { ...ASKED, asked: 0, answered: 0 }, text: 'No chart was running the study.' },
  { resend: ASKED, text: 'Re-sent: no trades were missing.' },
  {
    resend: { ...ASKED, answered: 1, added: 4, outdated: 1 },
    text: "1 chart didn't answer (its study is older than 1.2.0 and needs updating); 4 trades added.",
  },
])('says "$text"', ({ resend, text }) => expect(resendText(resend)).toBe(text));

it.each([
  { job: { running: true, done: 0, total: 10, found: 0, missing: 0 }, text: 'Reading price data… 0 of 10 trades.' },
  { job: { running: false, done: 0, total: 0, found: 0, missing: 0 }, text: '' },
  {
    job: { running: false, done: 10, total: 10, found: 7, missing: 3 },
    text: 'Done: 7 trades got MFE / MAE from price data. 3 trades without price data (no file for the contract or the time).',
  },
  {
    job: { running: false, done: 1, total: 1, found: 1, missing: 0 },
    text: 'Done: 1 trade got MFE / MAE from price data.',
  },
])('tells of measuring: "$text"', ({ job, text }) => expect(jobText(job)).toBe(text));
