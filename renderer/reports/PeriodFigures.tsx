/*
 * Shows a period's net result with its change against the period before, then the notes that
 * qualify it and a list of figures. Amounts are written by the format of the result unit in use,
 * so they follow the unit together. A figure that is null becomes a dash, which Figure recognises
 * by its text and styles as none.
 */
import { TrendingDown, TrendingUp } from 'lucide-react';
import { useMemo } from 'react';
import type { PeriodKind, PeriodSummary } from '../../shared/edge/periodSummaries';
import { formatNumber, formatPercent, formatRatio } from '../../shared/values/format';
import { breakevenLeftOut } from '../journal/breakevenLeftOut';
import { type PnlClass, pnlClass } from '../journal/pnlClass';
import { useResultUnit } from '../journal/resultUnit';
import { simulatedNote } from '../journal/simulatedNote';
import { classNames } from '../kit/styles/classNames';
import styles from './PeriodFigures.module.css';
import { usePeriodTitles } from './usePeriodTitles';

type PeriodFiguresProps = {
  kind: PeriodKind;
  period: PeriodSummary;
  /** Whether the filter leaves out days of a period. */
  isCut: (key: string) => boolean;
  /** Whether it isn't over yet. */
  isRunning: boolean;
};

/** What a period came to, and the figures behind it. */
export function PeriodFigures({ kind, period, isCut, isRunning }: PeriodFiguresProps) {
  const inUnit = useResultUnit();
  const { basis, format } = inUnit;
  const { title } = usePeriodTitles(kind);
  // The three notes walk the period's trades, so they are worked out again only when the trades or
  // the unit change. Each is left off the page when it comes back empty.
  const coverage = useMemo(() => inUnit.coverage(period.trades), [period.trades, inUnit]);
  const leftOut = useMemo(() => breakevenLeftOut(period.trades, inUnit), [period.trades, inUnit]);
  const simulated = useMemo(() => simulatedNote(period.trades, inUnit), [period.trades, inUnit]);
  // maxDrawdown is held as a positive amount and shown as a loss: 250 is written as -250 in the
  // negative tone. Zero is passed on as it is, because negating it gives JavaScript's -0, which a
  // number format can write with a minus sign.
  const { key, net, previous, expectancy, maxDrawdown } = period;
  // A period that the filter cuts short can't be compared fairly with a whole one, so the change
  // is shown only if neither this period nor the previous one is cut.
  const isPart = isCut(key);
  // Only null becomes a dash; a real 0 is still written out. The unit's format is the default, and
  // rates and ratios bring their own.
  const orNone = (value: number | null, write = format) => (value === null ? '—' : write(value));
  return (
    <section className={styles.figures}>
      <div>
        <p className="muted">{basis}</p>
        <p className={classNames('headline', pnlClass(net))}>{format(net)}</p>
        {previous && !isPart && !isCut(previous.key) && (
          <Change change={net - previous.net} format={format} than={title(previous.key)} isRunning={isRunning} />
        )}
        {isPart && <p className="muted small">The filter leaves out part of this {kind}</p>}
        {coverage && <p className="muted small">{coverage}</p>}
        {leftOut && <p className="muted small">{leftOut}</p>}
        {simulated && <p className="muted small">{simulated}</p>}
      </div>
      <dl className={classNames('facts', styles.facts)}>
        <Figure label="Trades" value={formatNumber(period.trades.length)} />
        <Figure label="Win rate" value={orNone(period.winRate, formatPercent)} />
        <Figure label="Profit factor" value={orNone(period.profitFactor, formatRatio)} />
        <Figure label="Avg trade" value={orNone(expectancy)} tone={expectancy ? pnlClass(expectancy) : undefined} />
        <Figure label="Avg win / loss" value={`${orNone(period.averageWinner)} / ${orNone(period.averageLoser)}`} />
        <Figure
          label="Max drawdown"
          value={format(maxDrawdown === 0 ? 0 : -maxDrawdown)}
          tone={maxDrawdown > 0 ? 'pnl-negative' : undefined}
        />
        <Figure label="Days won / lost" value={`${period.winningDays} / ${period.losingDays}`} />
        <Figure label="Trading days" value={String(period.tradingDays)} />
      </dl>
    </section>
  );
}

/**
 * The comparison needs the very dash that orNone writes: if one is changed without the other,
 * missing figures lose their style.
 */
function Figure({ label, value, tone }: { label: string; value: string; tone?: PnlClass }) {
  return (
    <div>
      <dt>{label}</dt>
      <dd className={value === '—' ? 'none' : tone}>{value}</dd>
    </div>
  );
}

type ChangeProps = { change: number; format: (change: number) => string; than: string; isRunning: boolean };

function Change({ change, format, than, isRunning }: ChangeProps) {
  // No change counts as a rise, so it gets a plus. From 500 to 300 the change is -200: it is shown
  // as a fall, and the minus sign is left to format.
  const rose = change >= 0;
  const Icon = rose ? TrendingUp : TrendingDown;
  return (
    <p className={classNames('small', rose ? 'gain' : 'fall', styles.change)}>
      <Icon aria-hidden />
      <span>
        {rose && '+'}
        {format(change)} {isRunning && 'so far '}vs {than}
      </span>
    </p>
  );
}
