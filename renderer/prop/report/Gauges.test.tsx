/*
 * Renders the gauges for a day that falls first and recovers later, and checks that the note names
 * the day's lowest point.
 */
import { renderToStaticMarkup } from 'react-dom/server';
import { expect, it } from 'vitest';
import { liveReports } from '../../../shared/prop/propAccountReports';
import { testRules } from '../../../shared/prop/testAccount';
import { testTrade } from '../../../shared/stats/testTrade';
import { Gauges } from './Gauges';

it('calls no loss of the day what the day has made good', () => {
  const day = '2026-03-02';
  const accounts = [{ name: 'A', displayName: 'A', prop: testRules({ dailyLossLimit: 1000 }) }];
  // The index also sets the hour: the loss closes at 10:05, before the gain opens at 11:00. The
  // day ends 842.87 up in gross terms, yet was 48.73 down.
  const trades = [-48.73, 891.6].map((grossPnl, hour) =>
    testTrade({
      id: hour,
      account: 'A',
      grossPnl,
      entryTime: `${day}T1${hour}:00:00`,
      exitTime: `${day}T1${hour}:05:00`,
    }),
  );
  const shown = liveReports(accounts, trades, day).map((report) => renderToStaticMarkup(<Gauges report={report} />));
  expect(shown).toEqual([expect.stringContaining('Down $48.73 at today&#x27;s lowest')]);
});
