/*
 * Gives components a function that exports a report, filling in what the caller need not know: the
 * display settings, the tags, the table's order and the commission setup. Callers pass only the
 * trades and, if there is one, the filter.
 */
import { useCallback, useContext } from 'react';
import { kestrune } from '../../../bridge/client';
import { loadTrades } from '../../../bridge/tradeList';
import { lacksCommissions } from '../../../shared/accounts/lacksCommissions';
import type { StoredTrade } from '../../../shared/trades/trade';
import type { TradeFilter } from '../../../shared/trades/tradeFilter';
import { useDisplay } from '../../kit/display/DisplayProvider';
import { useJournal } from '../journal';
import { useResultUnit } from '../resultUnit';
import type { PdfOutcome } from './pdfNotice';
import { reportPrefs } from './reportPrefs';
import { TableOrderContext } from './trading/tableOrder';

type TradingReport = (trades: readonly StoredTrade[], filter?: TradeFilter) => Promise<PdfOutcome>;

/** Saves a report of trades as a PDF: of the filter's period, or without a filter of trades picked by hand. */
export function useTradingReport(): TradingReport {
  const { tagGroups } = useJournal();
  const result = useResultUnit();
  const { weekStart } = useDisplay();
  const inTableOrder = useContext(TableOrderContext);
  return useCallback(
    async (trades, filter) => {
      // Loaded on demand, so the report's code is not needed until the first export.
      const { exportTradingReport } = await import('./trading/exportTradingReport');
      // Read at each export and not at render, so a changed preference applies without a new
      // callback.
      const prefs = reportPrefs();
      // Neither request depends on the other, so they run side by side; if one fails, the export
      // rejects.
      const [allTrades, { settings }] = await Promise.all([loadTrades(), kestrune.getCommissionSetup()]);
      return exportTradingReport({
        trades,
        filter,
        allTrades,
        beforeCommissions: lacksCommissions(trades, allTrades, settings),
        weekStart,
        result,
        tagGroups: tagGroups ?? [],
        prefs,
        inTableOrder,
      });
    },
    [result, weekStart, inTableOrder, tagGroups],
  );
}
