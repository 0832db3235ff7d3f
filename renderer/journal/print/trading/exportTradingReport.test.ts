/*
 * Runs the whole export from trades to the HTML that would be printed, and checks its wording and
 * its file name. The bridge's `exportPdf` is replaced by a spy that answers "cancelled", so no
 * file is saved and the HTML can be read from the call. `report` reduces that HTML to lines of
 * text, and `after` picks the lines that follow a label. The cases cover the header, the units, an
 * empty report, hidden parts and the order of the pages.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { kestrune } from '../../../../bridge/client';
import { testTrade } from '../../../../shared/stats/testTrade';
import type { ResultUnit } from '../../../../shared/trades/resultUnit';
import type { StoredTrade } from '../../../../shared/trades/trade';
import { emptyTagFilter, type TradeFilter } from '../../../../shared/trades/tradeFilter';
import { emptyFilter } from '../../filter/pageFilter';
import { pageResultUnit } from '../../resultUnit';
import { DEFAULT_REPORT, type ReportPrefs } from '../reportPrefs';
import { exportTradingReport } from './exportTradingReport';

// Each test reads the last call of its spy, so spies must not carry over into the next test.
afterEach(() => vi.restoreAllMocks());

/**
 * The ids given below, 1 and 2, are what a filter's `strategies` list refers to; the names come
 * from the tag groups.
 */
const tag = { groupId: 1, gaugeMax: null, lowerIsBetter: false, retired: false };
const BREAKOUT = { ...tag, id: 1, name: 'Breakout' };
const PULLBACK = { ...tag, id: 2, name: 'Pullback' };

type Choices = { filter?: TradeFilter; allTrades?: StoredTrade[]; unit?: ResultUnit; prefs?: ReportPrefs };

/** The report as text without markup, one line for each piece. */
async function report(trades: StoredTrade[], choices: Choices = {}) {
  // Unless a test says otherwise, the report covers every trade there is.
  const { filter, allTrades = trades, unit = 'dollars', prefs = DEFAULT_REPORT } = choices;
  const save = vi.spyOn(kestrune, 'exportPdf').mockResolvedValue({ status: 'cancelled' });
  await exportTradingReport({
    trades,
    filter,
    allTrades,
    beforeCommissions: false,
    weekStart: 'monday',
    result: pageResultUnit(unit, 'net'),
    tagGroups: [{ id: 1, kind: 'strategy', name: 'Strategies', singleChoice: false, tags: [BREAKOUT, PULLBACK] }],
    prefs,
    // Keeps the list as it comes, so a changed order can only be the work of the `order`
    // preference.
    inTableOrder: (list) => list,
  });
  // If nothing was exported, the text is empty and the file name undefined, so the expectations
  // fail instead of this line.
  const { html = '', fileName } = save.mock.lastCall?.[0] ?? {};
  // Styles and charts go with their content, since their text is not the report's. React's empty
  // comments between neighbouring texts must go before the split, or one sentence would fall into
  // several lines. Entities stay escaped, which is why tests look for "P&amp;L".
  const lines = html
    .replace(/<(style|svg)[\s\S]*?<\/\1>/g, '')
    .replaceAll('<!-- -->', '')
    .split(/<[^>]*>/);
  return { fileName, html, lines: lines.filter((line) => line.trim() !== '') };
}

/** What stands from the label on. */
function after(lines: string[], label: string, count = 1): string[] {
  // Matches a whole line, not a part of one.
  const place = lines.indexOf(label);
  return lines.slice(place + 1, place + 1 + count);
}

/**
 * In R the win counts 200 / 100 = 2; the loss is given no stop here and has no result in R.
 */
const win = testTrade({ id: 1, grossPnl: 200, stopPrice: 4998, exitTime: '2025-03-03T10:05:00' }); // risks $100
const loss = testTrade({ id: 2, grossPnl: -500, entryTime: '2025-03-07T10:00:00' });

it('names the period, the trades and what the filter holds back', async () => {
  const filter: TradeFilter = {
    ...emptyFilter('2025-03-20'),
    accounts: ['Live', 'Eval'],
    side: 'short',
    type: 'real',
    date: {
      preset: 'month',
      anchor: '2025-03-01',
      from: '2025-03-01',
      to: '2025-03-01',
      time: { from: '09:30', to: '11:00' },
    },
    values: [{ name: 'RSI', min: 30 }],
    tags: { ...emptyTagFilter(), strategies: [1, 2], noStrategy: true, noChecklist: true },
  };
  const shown = { ...win, accountName: 'Main' };
  // The second trade is only in `allTrades`: the header needs its account name although the report
  // holds no trade of that account.
  const allTrades = [shown, testTrade({ account: 'Eval', accountName: 'Second try', isSim: true })];
  const { lines, fileName } = await report([shown], { filter, allTrades });
  expect(lines).toContain('March 2025 · 1 trade · results in dollars, net of commissions');
  expect(lines).toContain(
    'Accounts: Main, Second try (Sim) · Short trades only · Real trades only · Entered 09:30–11:00 · Values: RSI ≥ 30 · ' +
      'Strategies: Breakout or Pullback, or none · Checklist items: none',
  );
  expect(fileName).toBe('Kestrune report March 2025.pdf');
});

const ALL_TIME = emptyFilter('2025-03-20');

// The later trade comes first in both cases, so the span has to be worked out from the dates and
// not from the order. A count follows only for the filter, as the label for picked trades already
// contains it.
it.each([
  { name: 'picked by hand', trades: [loss, win], cover: '2 selected trades, 3 Mar 2025 – 7 Mar 2025' },
  { name: 'of all time', trades: [loss, win], filter: ALL_TIME, cover: 'All time, 3 Mar 2025 – 7 Mar 2025 · 2 trades' },
])('names trades $name by their days', async ({ trades, filter, cover }) => {
  const { lines, fileName } = await report(trades, { filter });
  expect(lines).toContain(`${cover} · results in dollars, net of commissions`);
  expect(fileName).toBe('Kestrune report 3 Mar 2025 – 7 Mar 2025.pdf');
});

it('tells trades made with practice money', async () => {
  const { lines } = await report([win, { ...loss, isSim: true }]);
  expect(lines).toContain('1 of 2 trades simulated (-$500.00)');
  expect(lines.filter((line) => line.startsWith('#'))).toEqual([
    '#1 · ES Long · 3 Mar 2025 10:00',
    '#2 · ES Long · 7 Mar 2025 10:00 · Sim',
  ]);
});

it('tells in R which trades count, and still lists all', async () => {
  // Net R and the drawdown rest on the win alone, while gross P&L takes both trades: 200 - 500 =
  // -300. One counted trade is too few for a curve, so the chart is missing, yet the loss keeps
  // its page.
  const { lines } = await report([win, loss], { unit: 'r' });
  expect(after(lines, 'Net R', 2)).toEqual(['2.00R', 'R from 1 of 2 trades']);
  expect(after(lines, 'Gross P&amp;L')).toEqual(['-$300.00']);
  expect(after(lines, 'Max drawdown')).toEqual(['0.00R']);
  expect(lines).not.toContain('Cumulative P&amp;L');
  expect(lines).toContain('#2 · ES Long · 7 Mar 2025 10:00');
});

it('shows dashes for what no trade can tell', async () => {
  // With no trades there is no span of days to add, so the file is named after the period's label.
  const { lines, fileName } = await report([], { filter: ALL_TIME });
  expect(fileName).toBe('Kestrune report All time.pdf');
  expect(after(lines, 'Net P&amp;L', 2)).toEqual(['—', '0 trades']);
  expect(after(lines, 'Win rate', 2)).toEqual(['—', '0W · 0L · 0 BE']);
  expect(after(lines, 'Max drawdown')).toEqual(['$0.00']);
  expect(after(lines, 'Winning days', 2)).toEqual(['—', '0 of 0 days']);
  expect(lines).not.toContain('Trades');
});

it('leaves out what the trader hides, and asks for no screenshots of hidden pages', async () => {
  const ask = vi.spyOn(kestrune, 'listScreenshots').mockResolvedValue([]);
  const hide = {
    performance: true,
    risk: true,
    consistency: true,
    charts: true,
    trades: true,
    tradeCurve: true,
    accentBar: true,
  };
  // The win claims a screenshot, so the bridge would be asked for it if the trade pages were
  // written.
  const { lines } = await report([{ ...win, screenshotCount: 1 }, loss], { prefs: { ...DEFAULT_REPORT, hide } });
  // The creation time closes the header, so as the last line it proves that nothing follows.
  expect(lines.at(-1)).toMatch(/^Created /);
  expect(ask).not.toHaveBeenCalled();
});

it('puts the pages in the chosen order, the later id first among newest at the same second', async () => {
  // Same entry time as `loss` but a higher id. Oldest first would be 1, 2, 3; newest turns the tie
  // round as well, giving 3, 2, 1, so NQ leads.
  const twin = { ...loss, id: 3, symbol: 'NQ' };
  const { lines } = await report([win, loss, twin], { prefs: { ...DEFAULT_REPORT, order: 'newest' } });
  expect(lines.filter((line) => line.startsWith('#')).map((line) => line.slice(0, 7))).toEqual([
    '#1 · NQ',
    '#2 · ES',
    '#3 · ES',
  ]);
});
