/*
 * Checks how the default sessions move to another clock, which lists of sessions are valid, and
 * when two sessions overlap. All times are minutes of the day, so 1380 is 23:00.
 */
import { expect, it } from 'vitest';
import { isSessions, localDefaultSessions, overlaps } from './sessionTimes';

// Asia begins at 1080 in New York: five hours ahead gives 1380, four give 1320. Los Angeles is
// three hours behind, so 180 becomes midnight, written 1440 as an end and 0 as a start.
it.each([
  ['Europe/London', '2024-01-10T12:00:00Z', [1380, 480, 870, 1020, 1320]],
  // New York is on summer time already, London not yet.
  ['Europe/London', '2024-03-20T12:00:00Z', [1320, 420, 810, 960, 1260]],
  ['America/Los_Angeles', '2024-01-10T12:00:00Z', [900, 1440, 390, 540, 840]],
])('moves the default sessions to the clock of %s on %s', (zone, time, [asia, london, morning, afternoon, end]) => {
  expect(localDefaultSessions(Date.parse(time), zone)).toMatchObject([
    { label: 'Asia', from: asia, to: london },
    { label: 'London', from: london === 1440 ? 0 : london, to: morning },
    { label: 'New York AM', from: morning, to: afternoon },
    { label: 'New York PM', from: afternoon, to: end },
  ]);
});

const session = (from: number, to: number, label = 'Open') => ({ label, from, to });
// A session from 0 to 1440 is refused like one from 600 to 600, since both ends are the same
// minute of the clock. Twelve sessions are the limit.
it.each([
  { sessions: [session(1380, 120)], valid: true },
  { sessions: [session(600, 600)], valid: false },
  { sessions: [session(0, 1440)], valid: false },
  { sessions: [session(0, 60, ' ')], valid: false },
  { sessions: [], valid: false },
  { sessions: Array(13).fill(session(0, 60)), valid: false },
])('$sessions.length sessions such as $sessions.0 are valid: $valid', ({ sessions, valid }) =>
  expect(isSessions(sessions)).toBe(valid),
);

it.each([
  { a: session(180, 570), b: session(570, 720), shared: false },
  { a: session(180, 600), b: session(570, 720), shared: true },
  { a: session(1080, 180), b: session(120, 240), shared: true },
  { a: session(1080, 180), b: session(180, 570), shared: false },
  { a: session(1080, 180), b: session(1200, 60), shared: true },
  { a: session(1140, 1440), b: session(0, 60), shared: false },
])('$a.from–$a.to and $b.from–$b.to share a minute: $shared', ({ a, b, shared }) => {
  // Asked both ways round, because often just one of the two begins inside the other: 1200 lies in
  // 1080–180, but 1080 is outside 1200–60.
  expect(overlaps(a, b)).toBe(shared);
  expect(overlaps(b, a)).toBe(shared);
});
