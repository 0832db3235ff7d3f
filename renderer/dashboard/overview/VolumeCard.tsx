/*
 * Shows how many trades there are, the profit factor, a bar for each day with trades, and a short
 * list of averages. It reads two sets of figures: the profit factor and the average winner and
 * loser come from the trades counted in the page's unit, while trades per day come from all trades
 * in dollars. A click on the count opens every trade as one group, latest first, and a click on a
 * day's bar opens that day among the others.
 */
import { memo, useMemo } from 'react';
import { sumOf } from '../../../shared/stats/average';
import { group } from '../../../shared/trades/tradeGroup';
import { formatNumber, formatRatio, tradeCount } from '../../../shared/values/format';
import { dashKey } from '../../journal/dashKey';
import { Row } from '../../journal/figures/Row';
import { useResultUnit } from '../../journal/resultUnit';
import { signed } from '../../journal/signed';
import { DayBars } from './DayBars';
import { OpenFigure } from './OpenFigure';
import { OverviewCard } from './OverviewCard';
import type { OverviewProps } from './overviewProps';
import { Toned } from './Toned';
import styles from './VolumeCard.module.css';

export const VolumeCard = memo(function VolumeCard({ trades, byDay, inDollars, inUnit, show, openDay }: OverviewProps) {
  const { format } = useResultUnit();
  // The profit factor and both averages can be null when there is nothing to work them out from;
  // the card then writes a dash or an empty mark, not a zero.
  const { profitFactor, averageWinner, averageLoser } = inUnit.performance;
  // Written with one decimal at most: 4.26 becomes 42.6, rounds to 43 and shows as 4.3.
  const { averageTradesPerDay } = inDollars.stats;
  const contracts = useMemo(() => sumOf(trades.map(({ quantity }) => quantity)), [trades]);
  // Plain string order is date order for days written year first. The spread makes a new array, so
  // sorting leaves the map alone. The same list goes to the bars and to openDay, which looks up
  // the clicked day in it.
  const days = useMemo(() => [...byDay.keys()].sort(), [byDay]);

  return (
    <OverviewCard
      label="Trades and profit factor"
      title="Trades"
      find="Trade count"
      end={
        <span
          className="badge"
          title="Gross profit ÷ gross loss of the trades shown."
          data-find={dashKey('Profit factor')}
        >
          PF {profitFactor === null ? '—' : formatRatio(profitFactor)}
        </span>
      }
    >
      <div className={styles.count}>
        <OpenFigure
          title="Open every trade shown"
          onClick={() => show('Trades', 'list', [group(`All ${tradeCount(trades.length)}`, trades.toReversed())], 0)}
        >
          <b className="headline">{formatNumber(trades.length)}</b>
          <span className="muted small">Total trades</span>
        </OpenFigure>
        <DayBars days={days} byDay={byDay} onOpen={(day) => openDay(day, days)} />
      </div>
      <dl className="facts">
        <Row
          label="Avg win / loss"
          hint="The average result of the winning and of the losing trades."
          value={
            <>
              <Toned value={averageWinner} tone="gain" format={(amount) => signed(amount, format)} />
              {' / '}
              <Toned value={averageLoser} tone="fall" format={format} />
            </>
          }
        />
        <Row
          label="Contracts"
          hint="Contracts traded (each trade's quantity, added up)."
          value={formatNumber(contracts)}
        />
        <Row
          label="Trades per day"
          hint="Trades ÷ trading days."
          value={averageTradesPerDay === null ? '—' : formatNumber(Math.round(averageTradesPerDay * 10) / 10)}
        />
      </dl>
    </OverviewCard>
  );
});
