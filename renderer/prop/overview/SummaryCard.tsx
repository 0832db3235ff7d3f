/*
 * Presents the overview's figures: net profit with the return on cost, three key figures, the pass
 * rate as a meter, and lists for track record, money and trading. Nearly everything arrives worked
 * out, so this code mostly decides on format, tone and what to show when a figure does not exist.
 * Such a figure is null and appears as a dash, which keeps it apart from a real zero. Small
 * helpers below render the key figures, the trading rows and the payout sizes.
 */
import type { PropOverview } from '../../../shared/prop/propOverview';
import { formatCurrency, formatNumber, formatPercent, formatRatio, plural } from '../../../shared/values/format';
import { Row } from '../../journal/figures/Row';
import { type PnlClass, pnlClass } from '../../journal/pnlClass';
import { fallText, signed } from '../../journal/signed';
import { classNames } from '../../kit/styles/classNames';
import { daysText } from '../accountTexts';
import { Meter } from '../Meter';
import styles from './SummaryCard.module.css';

/** What the accounts cost and brought, and how they were traded. */
export function SummaryCard({ overview }: { overview: PropOverview }) {
  // The return on cost is null when there is none to state: the badge then shows a dash and takes
  // no tone. Zero counts as a gain there, as the test for a fall is strictly below zero.
  const { netProfit, returnOnCost, evaluations, funded, costs, payouts } = overview;
  // Without a pass rate the key figure is a dash and the meter with its text is left out entirely.
  const { passRate, passed, blown } = evaluations;
  // Evaluations still active are not finished: 3 passed, 1 blown and 2 active give 4, though the
  // track record below counts the active ones too.
  const finished = passed + blown;
  // The hint at the end depends on the costs alone, so it stays while they are zero even if
  // payouts have been entered.
  return (
    <section aria-label="Summary" className={classNames('card pane', styles.summary)}>
      <header>
        <h2>Net profit</h2>
        <span
          className={classNames('badge', returnOnCost !== null && (returnOnCost < 0 ? 'fall' : 'gain'))}
          title="Return on cost: payouts less fees ÷ fees"
        >
          <span className="sr-only">Return on cost </span>
          {returnOnCost === null ? '—' : signed(returnOnCost, formatPercent)}
        </span>
      </header>
      <b className={classNames('headline', pnlClass(netProfit))}>{signed(netProfit, formatCurrency)}</b>
      <dl className={styles.keyFigures}>
        <KeyFigure label="Pass rate" value={passRate === null ? '—' : formatPercent(passRate)} />
        <KeyFigure label="Payouts" value={formatCurrency(payouts.total)} tone="pnl-positive" />
        <KeyFigure label="Costs" value={formatCurrency(costs.total)} />
      </dl>
      {passRate !== null && (
        <div className={styles.passed}>
          <Meter label={`Pass rate ${formatPercent(passRate)}`} share={passRate} />
          <p className="muted small">
            <span>
              {passed} passed · {blown} blown
            </span>
            <span>Of {plural(finished, 'finished evaluation')}</span>
          </p>
        </div>
      )}

      <div className={styles.lists}>
        <section>
          <h3>Track record</h3>
          <dl className="facts">
            <Row label="Evaluations" note={`${evaluations.active} active`} value={evaluations.total} />
            <Row label="Funded accounts" note={`${funded.active} active`} value={funded.total} />
            <Row
              label="Avg. days to pass"
              hint="From an evaluation's first trading day to the day it passed."
              value={daysText(overview.averageDaysToPass)}
            />
            <Row
              label="Avg. days to first payout"
              hint="From a funded account's first trading day to its first payout."
              value={daysText(overview.averageDaysToFirstPayout)}
            />
          </dl>
        </section>
        <section>
          <h3>Costs & payouts</h3>
          <dl className="facts">
            <Row label="Evaluation fees" value={formatCurrency(costs.evaluationFees)} />
            <Row label="Activation fees" value={formatCurrency(costs.activationFees)} />
            <Row
              label="Payouts"
              note={plural(payouts.count, 'payout')}
              value={formatCurrency(payouts.total)}
              tone={payouts.total > 0 ? 'pnl-positive' : undefined}
            />
            <Row label="Largest / average" value={largestAndAverage(payouts)} />
          </dl>
        </section>
        <section>
          <h3>Trading</h3>
          <TradingRows trading={overview.trading} />
        </section>
      </div>
      {costs.total === 0 && (
        <p className="muted small">
          Enter what each account cost and its payouts in Settings → Accounts & commissions → Prop firm.
        </p>
      )}
    </section>
  );
}

/**
 * Returns a term and its value in a `div`, so it has to stand inside a `dl`. Without a tone the
 * value keeps its usual color.
 */
function KeyFigure({ label, value, tone }: { label: string; value: string; tone?: PnlClass }) {
  return (
    <div>
      <dt>{label}</dt>
      <dd className={tone}>{value}</dd>
    </div>
  );
}

/**
 * Renders the trading part of the overview as its own list. Win rate, profit factor and average
 * day can be null, and each of them is checked before it is formatted.
 */
function TradingRows({ trading }: { trading: PropOverview['trading'] }) {
  // The drawdown is the size of a fall, so a value above zero gets the negative tone; zero gets
  // none. The average day is colored by its sign, but not when it is null.
  const { netPnl, winRate, profitFactor, averageDay, maxDrawdown } = trading;
  return (
    <dl className="facts">
      <Row
        label="Net P&L"
        hint="Every trade in these accounts since the day entered as “Account started”, after commissions."
        note={`${formatCurrency(trading.grossPnl)} gross`}
        value={formatCurrency(netPnl)}
        tone={pnlClass(netPnl)}
      />
      <Row
        label="Trades"
        note={winRate === null ? undefined : `${formatPercent(winRate)} won`}
        value={formatNumber(trading.trades)}
      />
      <Row
        label="Profit factor"
        hint="Money won ÷ money lost."
        value={profitFactor === null ? '—' : formatRatio(profitFactor)}
      />
      <Row
        label="Average day"
        note={plural(trading.tradingDays, 'day')}
        value={averageDay === null ? '—' : formatCurrency(averageDay)}
        tone={averageDay === null ? undefined : pnlClass(averageDay)}
      />
      <Row
        label="Max drawdown"
        hint="The deepest fall of the combined P&L from a high, counted at the end of each day."
        value={fallText(maxDrawdown, formatCurrency)}
        tone={maxDrawdown > 0 ? 'pnl-negative' : undefined}
      />
      <Row label="Commissions" value={fallText(trading.commissions, formatCurrency)} />
    </dl>
  );
}

/**
 * Joins the largest payout and the mean one in a single text. Three payouts of 4,500 together, the
 * largest 2,000, give 2,000 and 1,500 as currency.
 */
function largestAndAverage({ count, largest, total }: PropOverview['payouts']): string {
  // The count is tested first, since the mean would otherwise divide by zero.
  return count === 0 ? '—' : `${formatCurrency(largest)} / ${formatCurrency(total / count)}`;
}
