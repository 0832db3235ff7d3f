/*
 * Builds the PDF of one trading day. The export function fetches the day's record, its screenshots
 * and the full trade list, hands them with the caller's input to the page component, and passes
 * that on to be saved. The page itself loads nothing, so it can be rendered with plain data. Two
 * sets of trades run through it: all trades given, for the list, the count and the win rate, and
 * those that count in the chosen unit, for the total, the profit factor and the curve. Parts
 * without content are left out, heading included.
 */
import { kestrune } from '../../../../bridge/client';
import { loadTrades } from '../../../../bridge/tradeList';
import { sumOf } from '../../../../shared/stats/average';
import { equityCurve } from '../../../../shared/stats/equityCurve';
import { performanceStats } from '../../../../shared/stats/performanceStats';
import { durationSeconds } from '../../../../shared/trades/risk';
import type { Screenshot } from '../../../../shared/trades/screenshots';
import type { SessionRecord } from '../../../../shared/trades/sessions';
import { isDayList, type TagGroup } from '../../../../shared/trades/tags';
import type { StoredTrade } from '../../../../shared/trades/trade';
import type { TradeFilter } from '../../../../shared/trades/tradeFilter';
import {
  formatDay,
  formatDuration,
  formatNumber,
  formatPercent,
  formatRatio,
  formatTimestamp,
} from '../../../../shared/values/format';
import { breakevenLeftOut } from '../../breakevenLeftOut';
import { longDate } from '../../dateLabels';
import type { PageResultUnit } from '../../resultUnit';
import { afterEachTrade, ChartBlock } from '../page/ChartBlock';
import { exportPdf } from '../page/exportPdf';
import { dayRemarks } from '../page/filterLines';
import { isLongNote, NotesBlock } from '../page/NotesBlock';
import { ReportHeader, ReportPage } from '../page/ReportPage';
import { cumulativeChart } from '../page/reportCharts';
import { REPORT_PALETTES } from '../page/reportPalettes';
import { detailOf, MISSING, written } from '../page/reportText';
import { ScreenshotList } from '../page/ScreenshotList';
import { type StatItem, StatSection } from '../page/StatSection';
import { TagChips } from '../page/TagChips';
import type { PdfOutcome } from '../pdfNotice';
import type { ReportPrefs } from '../reportPrefs';
import { SessionTrades } from './SessionTrades';

type SessionReportInput = {
  day: string;
  /**
   * The day's trades that are to be shown, already filtered by the caller.
   */
  trades: readonly StoredTrade[];
  /** May hold back some of the day's trades. */
  filter: TradeFilter;
  /**
   * Decides which trades count, what each is worth and how amounts are written.
   */
  result: PageResultUnit;
  tagGroups: readonly TagGroup[];
  /** Only its theme counts here. */
  prefs: ReportPrefs;
};

/** Lets the trader save one trading day as a PDF. */
export async function exportSessionReport(input: SessionReportInput): Promise<PdfOutcome> {
  const { day } = input;
  // The three requests run side by side. If one of them rejects, so does the export, and no page
  // is built.
  const [session, shots, allTrades] = await Promise.all([
    kestrune.getSession(day),
    kestrune.listScreenshots({ sessionDay: day }),
    loadTrades(),
  ]);
  const page = <SessionPage {...input} session={session} shots={shots} allTrades={allTrades} />;
  return exportPdf(page, `Kestrune session ${day}.pdf`);
}

type SessionPageProps = SessionReportInput & {
  session: SessionRecord;
  shots: readonly Screenshot[];
  /**
   * Goes to the remarks in the header together with the filtered trades, so that the two can be
   * compared.
   */
  allTrades: readonly StoredTrade[];
};

export function SessionPage(props: SessionPageProps) {
  const { day, trades, filter, result, tagGroups, prefs, session, shots, allTrades } = props;
  const palette = REPORT_PALETTES[prefs.theme];
  // Can be empty although the day has trades, as in R when none has a risk; the chart is then
  // dropped but the list stays.
  const counted = result.counted(trades);
  // One running total for each counted trade, in the page's unit; the last one decides the colour
  // of the curve.
  const totals = equityCurve(counted, result.value).map(({ cumulative }) => cumulative);
  // Groups of other kinds belong to single trades and would be out of place among the tags of a
  // day.
  const sessionGroups = tagGroups.filter(({ kind }) => isDayList(kind));
  return (
    <ReportPage title={`Session – ${formatDay(day)}`} palette={palette}>
      <ReportHeader
        title={`Session – ${longDate(day)}`}
        lines={[
          ...dayRemarks(day, trades, filter, allTrades, tagGroups, result),
          `Created ${formatTimestamp(new Date().toISOString())}`,
        ]}
      />
      {trades.length > 0 && <StatSection title="Day" items={dayFigures(trades, result)} />}
      {counted.length > 0 && (
        <ChartBlock
          title="Running P&L"
          note={afterEachTrade(result.unit)}
          svg={cumulativeChart(totals, palette, result.formatShort, { width: 700, height: 200 })}
        />
      )}
      {session.tags.length > 0 && (
        <section>
          <h2>Daily bias and session checklist</h2>
          <TagChips groups={sessionGroups} tags={session.tags} />
        </section>
      )}
      {session.notes.trim() !== '' && (
        <section className={isLongNote(session.notes) ? 'breaks' : undefined}>
          <NotesBlock title="Session notes" text={session.notes} />
        </section>
      )}
      {trades.length > 0 && <SessionTrades day={day} trades={trades} result={result} />}
      {shots.length > 0 && (
        <section className="breaks">
          <h2>Screenshots</h2>
          <ScreenshotList shots={shots} />
        </section>
      )}
    </ReportPage>
  );
}

/**
 * The first statistics cover every trade in dollars, the second the counted ones in the page's
 * unit. With results of 100 and -4 and a breakeven tolerance of 5, the day has two trades and a
 * win rate of 50%, but its total is $100.00, and the detail below names the trade left out.
 */
function dayFigures(trades: readonly StoredTrade[], result: PageResultUnit): StatItem[] {
  // Taken off their object, these functions are called without it, so they must not rely on
  // `this`.
  const { counted, value, format, coverage } = result;
  const all = performanceStats(trades);
  const inUnit = performanceStats(counted(trades), value);
  // Null gives a dash without colour where nothing counted; a zero would read as a real result.
  const total = inUnit.trades === 0 ? null : inUnit.netPnl;
  const long = trades.filter(({ direction }) => direction === 'long').length;
  // Divides by all trades, breakeven ones included, so the three shares have the same base. The
  // check for zero avoids a division that would give NaN.
  const share = (count: number) => (trades.length === 0 ? MISSING : formatPercent(count / trades.length));
  return [
    { label: 'Trades', value: formatNumber(trades.length), detail: `${long} long · ${trades.length - long} short` },
    {
      label: 'Win rate',
      value: share(all.winners),
      detail: `${share(all.losers)} L · ${share(all.breakeven)} BE`,
    },
    { label: 'Profit factor', value: written(inUnit.profitFactor, formatRatio) },
    {
      label: 'Total',
      value: written(total, format),
      tone: total,
      detail: detailOf(coverage(trades), breakevenLeftOut(trades, result)),
    },
    { label: 'Total duration', value: formatDuration(sumOf(trades.map(durationSeconds))) },
  ];
}
