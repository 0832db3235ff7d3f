import { expect, it } from 'vitest';
import { instantInZone, instantOf, isTimeZone, localTimeInZone, usableZone, wallMs } from './zoneTime';

const NEW_YORK = 'America/New_York';

it.each([
  ['2024-01-08T17:30:00', 'America/Chicago', '2024-01-08T23:30:00Z'],
  ['2024-07-08T17:30', 'America/Chicago', '2024-07-08T22:30:00Z'],
  ['2024-07-08T17:30:00.750', 'Asia/Kolkata', '2024-07-08T12:00:00Z'],
  // The days on which New York's clocks change, before and after the change.
  ['2024-03-10T01:59:59', NEW_YORK, '2024-03-10T06:59:59Z'],
  ['2024-03-10T03:00:00', NEW_YORK, '2024-03-10T07:00:00Z'],
  ['2024-11-03T00:30:00', NEW_YORK, '2024-11-03T04:30:00Z'],
  ['2024-11-03T02:00:00', NEW_YORK, '2024-11-03T07:00:00Z'],
])('%s in %s is %s', (local, zone, instant) => {
  expect(instantOf(local, zone)).toBe(Date.parse(instant));
  expect(localTimeInZone(Date.parse(instant), zone).slice(0, 16)).toBe(local.slice(0, 16));
});

it('gives a time that the clocks skip an instant, and a text that is no time none', () => {
  const skipped = instantOf('2024-03-10T02:30:00', NEW_YORK);
  expect(localTimeInZone(skipped, NEW_YORK)).toBe('2024-03-10T01:30:00.000');
  expect(instantOf('2024-03-10', NEW_YORK)).toBeNaN();
  expect(instantInZone('soon', NEW_YORK)).toBeNaN();
});

it('keeps the fraction of the second, also before 1970', () => {
  expect(instantInZone('2024-01-08T10:00:00.57', 'UTC')).toBe(Date.parse('2024-01-08T10:00:00.570Z'));
  expect(localTimeInZone(Date.parse('2024-01-08T15:00:00.250Z'), NEW_YORK)).toBe('2024-01-08T10:00:00.250');
  expect(localTimeInZone(-750, 'UTC')).toBe('1969-12-31T23:59:59.250');
  expect(wallMs(-750, 'UTC')).toBe(-1000);
});

it('knows zone names', () => {
  expect(['UTC', NEW_YORK, 'Mars/Olympus', '', 5].map(isTimeZone)).toEqual([true, true, false, false, false]);
  // What a system without a zone of its own answers.
  expect([NEW_YORK, 'Etc/Unknown', undefined].map(usableZone)).toEqual([NEW_YORK, 'UTC', 'UTC']);
});
