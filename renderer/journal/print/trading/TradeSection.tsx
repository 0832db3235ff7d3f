/*
 * Draws one trade of a report as a box: a headline with the result, a grid of facts, an optional
 * chart of the exits, tags, notes and screenshots. The main component decides through class names
 * how the box may break over pages and which colour its side bar has; the helpers below turn the
 * trade into facts and chart points. The headline follows the unit chosen for the report, whereas
 * the facts give amounts in dollars, with R beside them where a risk is known. The text block and
 * the screenshots are direct children of the box because the style sheet draws its border on them.
 */
import { exitPath } from '../../../../shared/stats/exitPath';
import { priceDecimals, ticksPerContract } from '../../../../shared/trades/contracts';
import { durationSeconds, initialRisk, netPnl, type RMode, rValue, toR } from '../../../../shared/trades/risk';
import type { Screenshot } from '../../../../shared/trades/screenshots';
import type { TagGroup } from '../../../../shared/trades/tags';
import type { StoredTrade } from '../../../../shared/trades/trade';
import {
  formatCurrency,
  formatCurrencyWhole,
  formatDateTime,
  formatDuration,
  formatExitTime,
  formatNumber,
  formatPrice,
  formatR,
} from '../../../../shared/values/format';
import { classNames } from '../../../kit/styles/classNames';
import type { PageResultUnit } from '../../resultUnit';
import { Markup } from '../page/Markup';
import { isLongNote, NotesBlock } from '../page/NotesBlock';
import { tradePathChart } from '../page/reportCharts';
import type { ReportPalette } from '../page/reportPalettes';
import { written } from '../page/reportText';
import { ScreenshotList } from '../page/ScreenshotList';
import { TagChips } from '../page/TagChips';
import { toneClass } from '../page/toneClass';
import type { ReportPrefs } from '../reportPrefs';

type TradeSectionProps = {
  number: number;
  trade: StoredTrade;
  shots: readonly Screenshot[];
  result: PageResultUnit;
  tagGroups: readonly TagGroup[];
  /**
   * True leaves a part out; `accentBar` and `tradeCurve` are the two that are read here.
   */
  hide: ReportPrefs['hide'];
  palette: ReportPalette;
};

/**
 * One trade of a report in a box of its own. The text and each picture draw their part of it: where the next one needs
 * another page, the box ends.
 */
export function TradeSection(props: TradeSectionProps) {
  const { number, trade, shots, result, tagGroups, hide, palette } = props;
  const outcome = result.of(trade);
  // Used twice: both the box and the text block inside it must be allowed to break, since either
  // one alone would hold the note together.
  const hasLongNote = isLongNote(trade.journalNote);
  const side = trade.direction === 'long' ? 'Long' : 'Short';
  // Exactly two pictures are made smaller, three or more let the box break. The bar takes its
  // colour from the net P&L and not from the headline figure, so it has one even when the result
  // in R is missing; a net of zero gives `bar-flat`.
  return (
    <article
      className={classNames(
        'trade',
        // A little smaller, two wide ones share a page with the text.
        shots.length === 2 && 'pair',
        (shots.length > 2 || hasLongNote) && 'breaks',
        !hide.accentBar && `bar-${toneClass(netPnl(trade)) ?? 'flat'}`,
      )}
    >
      <div className={classNames('text', hasLongNote && 'breaks')}>
        <div className="head">
          <h3>
            #{number} · {trade.symbol} {side} · {formatDateTime(trade.entryTime)}
            {trade.isSim && ' · Sim'}
            {trade.bookmarked && ' · ★'}
          </h3>
          <strong className={toneClass(outcome)}>{written(outcome, result.format)}</strong>
        </div>
        <div className="body">
          <dl className="facts">
            {tradeFacts(trade, result.rMode).map(({ label, value, tone }) => (
              <div key={label}>
                <dt>{label}</dt>
                <dd className={toneClass(tone)}>{value}</dd>
              </div>
            ))}
          </dl>
          {!hide.tradeCurve && <Markup className="chart">{pathChart(trade, palette)}</Markup>}
        </div>
        <TagChips groups={tagGroups} tags={trade.tags} />
        <NotesBlock title="Notes" text={trade.journalNote} />
      </div>
      <ScreenshotList shots={shots} />
    </article>
  );
}

/**
 * `tone` is a number of which the sign alone picks the colour; without it the value stays plain.
 * The label is also the React key, so no two facts of a trade may share one.
 */
type Fact = { label: string; value: string; tone?: number | null };

function tradeFacts(trade: StoredTrade, rMode: RMode): Fact[] {
  const decimals = priceDecimals(trade.symbol);
  const price = (value: number) => formatPrice(value, decimals);
  // Worked out once for both excursions; without a risk they show dollars alone.
  const risk = initialRisk(trade);
  const excursion = (dollars: number) => {
    const r = toR(dollars, risk);
    return r === null ? formatCurrency(dollars) : `${formatCurrency(dollars)} (${formatR(r)})`;
  };
  const r = rValue(trade, rMode);
  const net = netPnl(trade);
  const ticks = ticksPerContract(trade);
  // MAE and MFE have fixed tones of -1 and 1, so their colours tell which is which, whatever the
  // amounts are. A trade without a stop shows a dash there.
  return [
    { label: 'Account', value: trade.accountName },
    { label: 'Quantity', value: formatNumber(trade.quantity) },
    { label: 'Entry', value: price(trade.entryPrice) },
    { label: 'Exit', value: price(trade.exitPrice) },
    { label: 'Stop', value: written(trade.stopPrice, price) },
    { label: 'R-value', value: written(r, formatR), tone: r },
    { label: 'Gross P&L', value: formatCurrency(trade.grossPnl), tone: trade.grossPnl },
    { label: 'Commission', value: formatCurrency(trade.commission) },
    { label: 'Net P&L', value: formatCurrency(net), tone: net },
    { label: 'Duration', value: formatDuration(durationSeconds(trade)) },
    { label: 'MAE', value: excursion(trade.maxOpenLoss), tone: -1 },
    { label: 'MFE', value: excursion(trade.maxOpenProfit), tone: 1 },
    { label: 'Ticks / contract', value: written(ticks, formatNumber), tone: ticks },
    { label: 'Exit time', value: formatExitTime(trade.exitTime, trade.entryTime) },
  ];
}

function pathChart(trade: StoredTrade, palette: ReportPalette): string {
  const path = exitPath(trade);
  // The path begins with the entry, so it has one point more than there are exits. Three points
  // are labelled Entry, Exit 1 and Exit 2.
  const points = path.map(({ pnl }, place) => ({ label: pointLabel(place, path.length - 1), pnl }));
  // The same amounts as in the facts, so the dashed lines of the chart agree with the figures
  // beside it.
  const excursions = { mae: trade.maxOpenLoss, mfe: trade.maxOpenProfit };
  // The axis is written in whole dollars even when the report is in R.
  return tradePathChart({ points, ...excursions }, palette, formatCurrencyWhole);
}

function pointLabel(place: number, exits: number): string {
  if (place === 0) return 'Entry';
  // A single exit needs no number; from two on, the place in the path is also the number of the
  // exit, because the entry takes place 0.
  return exits === 1 ? 'Exit' : `Exit ${place}`;
}
