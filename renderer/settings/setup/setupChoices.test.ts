/*
 * Checks the pure functions behind the setup's choices: reading a rate, recognising the day
 * choice, following the recommendation and wording the summary.
 */
import { expect, it } from 'vitest';
import { DEFAULT_AUTO_IMPORT } from '../../../shared/settings/autoImport';
import { DAY_CHOICES } from '../../../shared/time/dayChoices';
import { DEFAULT_TRADING_DAY } from '../../../shared/time/tradingDay';
import { dayChoiceOf, readDefaultRate, setupSummary, withRecommendedDay } from './setupChoices';

// toBe keeps null and undefined apart: blank text means no rate, while undefined means refused. A
// comma is refused both as a decimal and as a thousands sign.
it.each([
  { text: ' ', rate: null },
  { text: '0', rate: 0 },
  { text: ' 1.24 ', rate: 1.24 },
  { text: '999.99', rate: 999.99 },
  { text: '1,24', rate: undefined },
  { text: '1,000', rate: undefined },
  { text: '-1', rate: undefined },
  { text: '0x10', rate: undefined },
])('reads "$text" as a commission of $rate', ({ text, rate }) => expect(readDefaultRate(text)).toBe(rate));

// 1080 minutes is 18:00 and 1020 is 17:00. Changing either the hour or the zone alone makes the
// day fall back to 'local'.
it('knows the futures day by its zone and hour together', () => {
  const futures = { ...DEFAULT_TRADING_DAY, startMinute: 1080, startZone: 'market' } as const;
  expect(dayChoiceOf(futures)).toBe('futures');
  expect(dayChoiceOf({ ...futures, startMinute: 1020 })).toBe('local');
  expect(dayChoiceOf({ ...futures, startZone: 'platform' })).toBe('local');
});

/**
 * `stored` is the start saved before the edit. If it equals the recommendation for `from`, it
 * counts as not chosen and may follow the new zone; Tokyo with `local` differs from its
 * recommendation, so it stays.
 */
const { local, futures } = DAY_CHOICES;
it.each([
  { name: 'east of New York', from: 'Europe/Berlin', to: 'Australia/Sydney', expected: futures },
  { name: 'and back', from: 'Asia/Tokyo', stored: futures, to: 'America/New_York', expected: local },
  { name: 'unless one is clicked', from: 'Europe/Berlin', clicked: local, to: 'Asia/Tokyo', expected: local },
  { name: 'or was chosen before', from: 'Asia/Tokyo', stored: local, to: 'Australia/Sydney', expected: local },
])(
  'counts days in the first setup as recommended for the zone: $name',
  ({ from, stored = local, to, clicked, expected }) => {
    const day = { ...DEFAULT_TRADING_DAY, ...stored, platformZone: from };
    const edits = withRecommendedDay(day, { platformZone: to, ...clicked });
    // Compares the merged days, not the edits, so it doesn't matter whether the edits repeat
    // unchanged fields.
    expect({ ...day, ...edits }).toEqual({ ...day, platformZone: to, ...expected });
  },
);

it('says that nothing is imported automatically while no folder is chosen', () => {
  const texts = (folder: string | null) => {
    const autoImport = { ...DEFAULT_AUTO_IMPORT, enabled: true, folder };
    return setupSummary({ day: DEFAULT_TRADING_DAY, defaultRate: null, autoImport }).map(([, text]) => text);
  };
  expect(texts('C:\\Lists')).toEqual(['the date on your trades', 'as imported', 'on, asking before each import']);
  // `enabled` is still true here: the missing folder alone turns the text to off.
  expect(texts(null)[2]).toBe('off (Data → Import Trades list… any time)');
});
