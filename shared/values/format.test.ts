import { afterEach, describe, expect, it, vi } from 'vitest';
import { type DateFormat, setDateTimeFormat } from '../time/dateFormat';
import {
  formatClock,
  formatCurrency,
  formatCurrencyWhole,
  formatDateTime,
  formatDay,
  formatDuration,
  formatExitTime,
  formatFileSize,
  formatNumber,
  formatPercent,
  formatPrice,
  formatR,
  formatRShort,
  formatTime,
  formatTimestamp,
  wholePercent,
} from './format';

afterEach(() => {
  setDateTimeFormat('default', '24h');
  vi.unstubAllEnvs();
});

it.each<[DateFormat, string]>([
  ['default', '9 Mar 2024'],
  ['mdy', '03/09/24'],
  ['dmy', '09/03/24'],
  ['iso', '2024-03-09'],
])('writes dates as %s', (format, text) => {
  setDateTimeFormat(format, '24h');
  expect(formatDay('2024-03-09')).toBe(text);
  expect(formatDateTime('2024-03-09T13:05:07.250')).toBe(`${text} 13:05`);
});

it('writes times on the 12-hour clock', () => {
  setDateTimeFormat('default', '12h');
  expect([formatClock(0, 15), formatClock(9, 5), formatClock(12, 0)]).toEqual(['12:15 AM', '9:05 AM', '12:00 PM']);
  expect(formatTime('2024-03-09T13:05:07')).toBe('1:05:07 PM');
});

it("writes an exit's time with its day where the trade was entered on another one", () => {
  const [entry, exit] = ['2024-03-09T22:10:00', '2024-03-10T01:05:07'];
  expect([formatExitTime(exit, exit), formatExitTime(exit, entry)]).toEqual(['01:05:07', '10 Mar 2024 01:05:07']);
});

it('leaves texts that are no date or time as they are', () => {
  expect([formatDay('soon'), formatDateTime('2024-03-09'), formatTime('13:05'), formatTimestamp('never')]).toEqual([
    'soon',
    '2024-03-09',
    '13:05',
    'never',
  ]);
});

it("writes stamps on this computer's clock", () => {
  vi.stubEnv('TZ', 'America/New_York');
  expect(formatTimestamp('2024-07-01T02:30:00.000Z')).toBe('30 Jun 2024 22:30');
  expect(formatTimestamp('2024-01-01T02:30:00.000Z')).toBe('31 Dec 2023 21:30');
});

describe('numbers', () => {
  it.each([
    [formatCurrency(1234.5), '$1,234.50'],
    [formatCurrency(-75), '-$75.00'],
    [formatCurrencyWhole(1234.5), '$1,235'],
    [formatPrice(5000.25, 2), '5,000.25'],
    [formatPrice(5000.416667, 2), '5,000.4167'],
    [formatPrice(0.0067125, 7), '0.0067125'],
    [formatNumber(1234.5), '1,234.5'],
    [formatPercent(0.125), '12.5%'],
    [formatPercent(-0.0625), '-6.3%'],
    [wholePercent(0.625), '63%'],
    // Halves go up, as in sums.
    [formatCurrency((-5.1 - 5.15) / 2), '-$5.12'],
    [formatCurrency((5.1 + 5.15) / 2), '$5.13'],
    [formatCurrencyWhole(-12.5), '-$12'],
    [formatR(-1.125), '-1.12R'],
    [formatRShort(-1.25), '-1.2R'],
    // Less than what is shown has no sign.
    [formatCurrency(-0.004), '$0.00'],
    [formatCurrency(-0.006), '-$0.01'],
    [formatCurrencyWhole(-0.4), '$0'],
    [formatR(-0.004), '0.00R'],
    [formatR(-0.75), '-0.75R'],
    [formatPercent(-0.0004), '0.0%'],
    [formatRShort(1.96), '2R'],
    [formatRShort(-0.04), '0R'],
    [formatFileSize(0), '0 KB'],
    [formatFileSize(1), '1 KB'],
    [formatFileSize(1_048_576), '1.0 MB'],
    [formatFileSize(1.5 * 1024 ** 3), '1.50 GB'],
    [formatDuration(59), '59s'],
    [formatDuration(60), '1m 0s'],
    [formatDuration(3600), '1h 0m'],
    [formatDuration(90_061), '1d 1h'],
  ])('%s', (text, expected) => expect(text).toBe(expected));
});
