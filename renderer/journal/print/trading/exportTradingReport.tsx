/*
 * Builds the trading report as one React page and hands it to the PDF export. The boxes of the
 * trades are written to text first, because that is the long part and may show that the report
 * cannot be printed; only then are the header and the cover put together around them. The cover
 * takes its figures from the trades that count in the chosen unit, while the boxes show every
 * trade. The period is worked out once and serves the title, the header and the file name.
 */
import { consistencyStats } from '../../../../shared/stats/consistencyStats';
import { dailyResults } from '../../../../shared/stats/dailyResults';
import { equityCurve } from '../../../../shared/stats/equityCurve';
import { performanceStats } from '../../../../shared/stats/performanceStats';
import { riskStats } from '../../../../shared/stats/riskStats';
import type { WeekStart } from '../../../../shared/time/weeks';
import type { TagGroup } from '../../../../shared/trades/tags';
import type { StoredTrade } from '../../../../shared/trades/trade';
import type { TradeFilter } from '../../../../shared/trades/tradeFilter';
import { formatDay, formatTimestamp, plural, tradeCount } from '../../../../shared/values/format';
import { datedLabel } from '../../filter/period';
import type { PageResultUnit } from '../../resultUnit';
import { simulatedNote } from '../../simulatedNote';
import { afterEachTrade, ChartBlock } from '../page/ChartBlock';
import { exportPdf, TOO_LONG } from '../page/exportPdf';
import { filterLines } from '../page/filterLines';
import { ReportHeader, ReportPage } from '../page/ReportPage';
import { CHART_SIZE, cumulativeChart, dailyChart } from '../page/reportCharts';
import { REPORT_PALETTES, type ReportPalette } from '../page/reportPalettes';
import { dateSpan } from '../page/reportText';
import { StatSection } from '../page/StatSection';
import type { PdfOutcome } from '../pdfNotice';
import type { ReportPrefs } from '../reportPrefs';
import { consistencyFigures, performanceFigures, riskFigures } from './coverFigures';
import { orderTrades } from './orderTrades';
import { screenshotsOf } from './screenshotsOf';
import { TradePages } from './TradePages';
import { TradeSection } from './TradeSection';
import type { TableOrder } from './tableOrder';
import { writeTradeSections } from './writeTradeSections';

type TradingReportInput = {
  /** In any order; also those without a result in the unit. */
  trades: readonly StoredTrade[];
  /** Describes the period; without one the trades were picked by hand. */
  filter?: TradeFilter;
  /**
   * Reaches beyond the report's trades, so that the filter's text can name accounts that have no
   * trade in it.
   */
  allTrades: readonly StoredTrade[];
  /** Whether the trades came without commissions. */
  beforeCommissions: boolean;
  /**
   * Needed to put the filter's period into words.
   */
  weekStart: WeekStart;
  result: PageResultUnit;
  tagGroups: readonly TagGroup[];
  prefs: ReportPrefs;
  /**
   * Called only when the preferences ask for the table's order.
   */
  inTableOrder: TableOrder;
};

/** Lets the trader save a PDF with the figures of the trades and a box for each of them. */
export async function exportTradingReport(input: TradingReportInput): Promise<PdfOutcome> {
  const { prefs } = input;
  const palette = REPORT_PALETTES[prefs.theme];
  // With the trades hidden, no box is drawn and no screenshot is fetched.
  const parts = prefs.hide.trades ? [] : await writeBoxes(input, palette);
  // Null means that the boxes alone exceed the limit, so the export ends before a cover is built
  // or the trader is asked for a file.
  if (parts === null) return TOO_LONG;
  const { period, days } = coveredBy(input);
  const page = (
    <ReportPage title={`Trading report – ${period}`} palette={palette}>
      <ReportHeader title="Trading report" lines={headerLines(input, period)} />
      <Cover input={input} palette={palette} />
      <TradePages parts={parts} withPaths={!prefs.hide.tradeCurve} />
    </ReportPage>
  );
  // Uses the days and not the full period: "2 selected trades, 3 Mar 2025 – 7 Mar 2025" on the
  // cover becomes "3 Mar 2025 – 7 Mar 2025" in the name.
  return exportPdf(page, `Kestrune report ${fileSafe(days)}.pdf`);
}

/**
 * Passes on the null of `writeTradeSections` for a text that is too long.
 */
async function writeBoxes(input: TradingReportInput, palette: ReportPalette): Promise<string[] | null> {
  const { trades, result, tagGroups, prefs, inTableOrder } = input;
  // Sorted before numbering, so box 1 is the first in the chosen order, not the first trade
  // entered.
  const ordered = orderTrades(trades, prefs.order, (list) => inTableOrder(list, tagGroups, result));
  // Must be complete before the boxes are written, because static rendering is synchronous and
  // cannot wait for images.
  const shots = await screenshotsOf(ordered);
  const shared = { result, tagGroups, hide: prefs.hide, palette };
  // This only creates the elements. Each box is drawn when `writeTradeSections` reaches it, so
  // stopping early saves the work for the rest.
  return writeTradeSections(
    ordered.map((trade, place) => (
      <TradeSection key={trade.id} number={place + 1} trade={trade} shots={shots.get(trade.id) ?? []} {...shared} />
    )),
  );
}

function Cover({ input, palette }: { input: TradingReportInput; palette: ReportPalette }) {
  const { trades, beforeCommissions, result, prefs } = input;
  const { hide } = prefs;
  // Drops trades without a result in the unit, which would otherwise count as zero and pull down
  // averages.
  const counted = result.counted(trades);
  // Statistics in the unit. The performance section also gets a second set over all trades in
  // dollars, for the win rate and the trading days.
  const inUnit = performanceStats(counted, result.value);
  return (
    <>
      {!hide.performance && (
        <StatSection
          title="Performance"
          items={performanceFigures({ trades, beforeCommissions, all: performanceStats(trades), inUnit, result })}
        />
      )}
      {!hide.risk && (
        <StatSection title="Risk" items={riskFigures(riskStats(counted, result.value), inUnit.maxDrawdown, result)} />
      )}
      {!hide.consistency && (
        <StatSection title="Consistency" items={consistencyFigures(consistencyStats(counted, result.value), result)} />
      )}
      {!hide.charts && counted.length > 1 && <CoverCharts trades={counted} result={result} palette={palette} />}
    </>
  );
}

type CoverChartsProps = { trades: readonly StoredTrade[]; result: PageResultUnit; palette: ReportPalette };

/**
 * Expects at least two trades, which `Cover` checks; one total makes no curve.
 */
function CoverCharts({ trades, result, palette }: CoverChartsProps) {
  const { value, formatShort, unit } = result;
  // Running totals in the unit: results of 200 and then -500 give the points 200 and -300.
  const totals = equityCurve(trades, value).map(({ cumulative }) => cumulative);
  // One bar for each day with its total; the chart is left out below when there is only one day.
  const days = dailyResults(trades, value).map(({ day, result: total }) => ({ label: formatDay(day), result: total }));
  return (
    <div className="charts">
      <ChartBlock
        title="Cumulative P&L"
        note={afterEachTrade(unit)}
        svg={cumulativeChart(totals, palette, formatShort, CHART_SIZE)}
      />
      {days.length > 1 && <ChartBlock title="Daily results" svg={dailyChart(days, palette, formatShort, CHART_SIZE)} />}
    </div>
  );
}

/** What the report covers, as its cover says it, and by its days alone. */
function coveredBy({ trades, filter, weekStart }: TradingReportInput): { period: string; days: string } {
  // Picked trades have no period, so their number takes its place, as in "2 selected trades".
  const label = filter ? datedLabel(filter.date, weekStart) : plural(trades.length, 'selected trade');
  const hasDays = filter !== undefined && filter.date.preset !== 'all';
  // A filter with a bounded period already names its days. Without trades there are no dates to
  // span, so the label must do for both.
  if (hasDays || trades.length === 0) return { period: label, days: label };
  // Reached for picked trades and for all time, whose labels say nothing about dates.
  const days = dateSpan(trades);
  return { period: `${label}, ${days}`, days };
}

function headerLines(input: TradingReportInput, period: string): string[] {
  const { trades, filter, allTrades, beforeCommissions, result, tagGroups } = input;
  // Tells whether the dollar results still contain commissions; in R the line names the R mode
  // instead.
  const inDollars = `results in dollars, ${beforeCommissions ? 'before' : 'net of'} commissions`;
  const simulated = simulatedNote(trades, result);
  const unit = result.unit === 'r' ? `results in R (${result.rMode} R)` : inDollars;
  // The number of trades is added only with a filter, since the label for picked trades starts
  // with it. Lines that do not apply are spread from empty lists and leave no gap.
  return [
    [period, ...(filter ? [tradeCount(trades.length)] : []), unit].join(' · '),
    ...(filter ? filterLines(filter, allTrades, tagGroups) : []),
    ...(simulated ? [simulated] : []),
    `Created ${formatTimestamp(new Date().toISOString())}`,
  ];
}

/** Without the characters that a file's name may not have. */
function fileSafe(text: string): string {
  // Replaces each such character with a hyphen, so "1/2" becomes "1-2".
  return text.replace(/[\\/:*?"<>|]/g, '-').trim();
}
