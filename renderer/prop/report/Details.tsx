/*
 * Lays out the rule checks of an account and the figures behind them in two columns. The phase
 * decides the headings, and the payout list is left out for an evaluation. The current cycle is
 * read from status.cycle and the whole history from status.trading, so the two blocks can show
 * different profits for one account. Where a figure is missing, its row is dropped or shows a dash
 * or a word instead.
 */
import { Check, X } from 'lucide-react';
import { sortedPayouts, totalPaidOut } from '../../../shared/prop/payouts';
import type { PropAccountReport } from '../../../shared/prop/propAccountReports';
import type { PropCheck } from '../../../shared/prop/propChecks';
import { safetyNet } from '../../../shared/prop/ruleLevels';
import { formatCurrency, formatDay, formatNumber, plural, tradeCount } from '../../../shared/values/format';
import { roundCents } from '../../../shared/values/money';
import { classNames } from '../../kit/styles/classNames';
import styles from './Details.module.css';
import { Fact } from './Fact';

/** The firm's rules one by one, and the figures behind them. */
export function Details({ report }: { report: PropAccountReport }) {
  const isEvaluation = report.rules.phase === 'evaluation';
  return (
    <div className={styles.columns}>
      <section>
        <h3>{isEvaluation ? 'To pass' : 'For the next payout'}</h3>
        <ul>
          {report.status.checks.map((check) => (
            <Rule key={check.label} {...check} />
          ))}
        </ul>
        {!isEvaluation && <Payouts report={report} />}
      </section>
      <section>
        <h3>{isEvaluation ? 'This evaluation' : 'Since the last payout'}</h3>
        <CycleFacts report={report} />
        <h3>All trading</h3>
        <TradingFacts report={report} />
      </section>
    </div>
  );
}

/**
 * The icon is named Met or Not met for screen readers, so the outcome does not rest on shape and
 * colour alone.
 */
function Rule({ label, ok, detail }: PropCheck) {
  const Icon = ok ? Check : X;
  return (
    <li className={styles.rule}>
      <Icon role="img" aria-label={ok ? 'Met' : 'Not met'} className={classNames(ok ? 'gain' : 'fall')} />
      <span>
        {label}
        <small>{detail}</small>
      </span>
    </li>
  );
}

function Payouts({ report: { rules } }: { report: PropAccountReport }) {
  // With no payouts the hint on where to add them takes the place of the list, so there is no
  // total of zero to read.
  const payouts = sortedPayouts(rules);
  return (
    <>
      <h3>Payouts</h3>
      {payouts.length === 0 ? (
        <p className="muted small">None yet. Add them in Settings → Accounts & commissions → Prop firm.</p>
      ) : (
        <dl className="facts">
          {payouts.map(({ date, amount }, place) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: two payouts may be alike
            <Fact key={place} label={formatDay(date)} value={formatCurrency(amount)} />
          ))}
          <Fact strong label="Total" value={formatCurrency(totalPaidOut(rules))} />
        </dl>
      )}
    </>
  );
}

function CycleFacts({ report: { rules, status } }: { report: PropAccountReport }) {
  // bestDay and bestPnl belong together: while bestDay is null the row shows a dash and bestPnl is
  // not read.
  const { cycle } = status;
  // Tested against null and not for truth, so a level of 0 would still get its row.
  const net = safetyNet(rules);
  return (
    <dl className="facts">
      <Fact label="Trading days" value={cycle.tradingDays} />
      <Fact label="Profit" value={formatCurrency(cycle.profit)} />
      <Fact
        label="Best day"
        value={cycle.bestDay === null ? '—' : `${formatCurrency(cycle.bestPnl)} · ${formatDay(cycle.bestDay)}`}
      />
      {net !== null && <Fact label="Safety net" value={formatCurrency(net)} />}
    </dl>
  );
}

/**
 * The two fees are added as floating-point numbers, where 0.1 + 0.2 leaves a tail, so their sum
 * goes through roundCents before it is formatted. The row for the daily loss limit depends on the
 * rule being set, the one for contracts on a breach having happened.
 */
function TradingFacts({ report: { rules, status } }: { report: PropAccountReport }) {
  const { trades, wins, grossPnl, commissions, netPnl } = status.trading;
  const { dailyLimitDays, contractBreaches } = status;
  // Undefined for an empty list, which makes the row say Never. The last entry is shown as the
  // latest day, so the list has to be in day order.
  const lastLimitDay = dailyLimitDays.at(-1);
  // The biggest size among the breaches. The start value of 0 keeps reduce from throwing on an
  // empty list, and is not shown, as the row needs a breach. The row rounds to one decimal: 2.34
  // becomes 23.4, then 23, then 2.3.
  const largest = contractBreaches.reduce((most, { fullSize }) => Math.max(most, fullSize), 0);
  // Without trades the division would be 0 / 0 and read NaN% won, so a dash stands in. With 2 wins
  // in 3 trades, 66.67 is rounded to 67% won.
  const won = trades === 0 ? '—' : `${Math.round((wins / trades) * 100)}% won`;
  return (
    <dl className="facts">
      <Fact label="Trades" value={`${formatNumber(trades)} · ${won}`} />
      <Fact label="Gross P&L" value={formatCurrency(grossPnl)} />
      <Fact label="Commissions" value={formatCurrency(commissions)} />
      <Fact strong label="Net P&L" value={formatCurrency(netPnl)} />
      <Fact label="Fees paid" value={formatCurrency(roundCents(rules.evaluationFee + rules.activationFee))} />
      {status.firstDay !== null && (
        <Fact label="Trading since" value={`${formatDay(status.firstDay)} · ${plural(status.days.length, 'day')}`} />
      )}
      {rules.dailyLossLimit !== null && (
        <Fact
          label="Daily loss limit hit"
          value={
            lastLimitDay ? `${plural(dailyLimitDays.length, 'day')}, last ${formatDay(lastLimitDay.day)}` : 'Never'
          }
        />
      )}
      {contractBreaches.length > 0 && (
        <Fact
          label="Over contract limit"
          value={`${tradeCount(contractBreaches.length)}, up to ${formatNumber(Math.round(largest * 10) / 10)} full size`}
        />
      )}
    </dl>
  );
}
