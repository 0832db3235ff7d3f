/*
 * Renders the session page to static HTML and checks the words that a reader would see. The helper
 * reduces the markup to a list of text pieces in page order, so a test finds a label and compares
 * the pieces right after it. Styles and drawings are cut out first, which is why a chart is
 * recognised by its title.
 */
import { renderToStaticMarkup } from 'react-dom/server';
import { expect, it } from 'vitest';
import { testTrade, tradesOf } from '../../../../shared/stats/testTrade';
import { DEFAULT_RISK_SETTINGS, setRiskSettings } from '../../../../shared/trades/risk';
import type { SessionRecord } from '../../../../shared/trades/sessions';
import type { StoredTrade } from '../../../../shared/trades/trade';
import { emptyFilter } from '../../filter/pageFilter';
import { pageResultUnit } from '../../resultUnit';
import { DEFAULT_REPORT } from '../reportPrefs';
import { SessionPage } from './exportSessionReport';

const NO_RECORD: SessionRecord = { day: '2025-03-03', notes: '', tags: [] };

/** The day's page as pieces of text. */
function session(
  trades: StoredTrade[],
  record = NO_RECORD,
  unit: 'dollars' | 'r' = 'dollars',
  allTrades = trades,
): string[] {
  const page = renderToStaticMarkup(
    <SessionPage
      day="2025-03-03"
      trades={trades}
      allTrades={allTrades}
      filter={{ ...emptyFilter('2025-03-03'), side: 'long' }}
      result={pageResultUnit(unit, 'net')}
      tagGroups={[]}
      prefs={DEFAULT_REPORT}
      session={record}
      shots={[]}
    />,
  );
  // The back-reference makes each match end at the closing tag of its own kind, so CSS and chart
  // labels don't count as page text.
  const body = page.replace(/<(style|svg)[\s\S]*?<\/\1>/g, '');
  // Entities stay escaped, so an ampersand has to be looked for as `&amp;`.
  return body.split(/<[^>]*>/).filter((text) => text.trim() !== '');
}

it('counts breakeven trades in the shares of a day', () => {
  const lines = session(tradesOf(100, 50, -20, 0));
  const place = lines.indexOf('Win rate');
  // Two winners, one loser and one breakeven out of four: 50%, 25% and 25%.
  expect(lines.slice(place + 1, place + 3)).toEqual(['50.0%', '25.0% L · 25.0% BE']);
});

it('says what the total leaves out, since the list below it has all trades', () => {
  // With a tolerance of 5, the loss of 4 counts as breakeven.
  setRiskSettings({ ...DEFAULT_RISK_SETTINGS, breakevenTolerance: 5 });
  const lines = session(tradesOf(100, -4));
  // The settings are shared by the module, so they are put back before the checks, where a failure
  // would skip the reset.
  setRiskSettings(DEFAULT_RISK_SETTINGS);
  const place = lines.indexOf('Total');
  expect(lines.slice(place + 1, place + 3)).toEqual(['$100.00', 'Without 1 break-even trade (-$4.00)']);
});

it('says what the filter lets through, and how much of it was made with practice money', () => {
  const trades = [testTrade(), testTrade({ isSim: true, grossPnl: 30 })];
  // The short trade goes into the full list alone, which then holds one more than the page shows.
  const lines = session(trades, NO_RECORD, 'dollars', [...trades, testTrade({ direction: 'short' })]);
  expect(lines).toEqual(
    expect.arrayContaining([
      'Only the trades that pass the current filter',
      'Long trades only',
      '1 of 2 trades simulated ($30.00)',
    ]),
  );
});

it('tells the day of a trade that was entered on the evening before', () => {
  const lines = session([testTrade({ entryTime: '2025-03-02T18:05:00' }), testTrade()]);
  const entries = lines.filter((text) => /:\d\d:/.test(text));
  // The first entry doesn't begin with the session's day, so its date is written too.
  expect(entries).toEqual(['2 Mar 2025 18:05:00', '10:00:00']);
});

it('leaves out what the day does not have', () => {
  const lines = session([], { ...NO_RECORD, notes: 'Stayed out' });
  expect(lines).toContain('Session – Monday, 3 March 2025');
  expect(lines.slice(-2)).toEqual(['Session notes', 'Stayed out']);
  expect(session([]).at(-1)).toMatch(/^Created /);
});

it('lists trades without a risk in R, lower id first at the same second, and draws no chart of them', () => {
  // The higher id is passed first, so keeping the given order would fail.
  const lines = session([testTrade({ id: 2, symbol: 'NQ' }), testTrade({ id: 1, symbol: 'ES' })], NO_RECORD, 'r');
  expect(lines).toContain('R from 0 of 2 trades');
  expect(lines).not.toContain('Running P&amp;L');
  expect(lines.filter((text) => text === 'ES' || text === 'NQ')).toEqual(['ES', 'NQ']);
});
