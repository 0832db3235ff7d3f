/*
 * Lists how a trade was carried out: prices, times, gross P&L, commission and the single exit
 * fills. `ExitFills` is keyed by the trade's id because it remembers whether its list is open;
 * without the key that state would carry over to the next trade.
 */
import type { StoredTrade } from '../../../shared/trades/trade';
import { formatCurrency, formatExitTime, formatTime } from '../../../shared/values/format';
import { pnlClass } from '../../journal/pnlClass';
import { ExitFills } from './ExitFills';
import { Metric } from './Metric';
import { TradeRows } from './TradeRows';

type ExecutionRowsProps = { trade: StoredTrade; price: (value: number) => string };

/**
 * A commission counts as edited as soon as `commissionOverride` is not null, so an override of 0
 * gets the badge too.
 */
export function ExecutionRows({ trade, price }: ExecutionRowsProps) {
  return (
    <TradeRows title="Execution">
      <Metric label="Entry">{price(trade.entryPrice)}</Metric>
      <Metric label="Exit" hint="Average of all exit fills">
        {price(trade.exitPrice)}
      </Metric>
      <Metric label="Entry time">{formatTime(trade.entryTime)}</Metric>
      <Metric label="Exit time">{formatExitTime(trade.exitTime, trade.entryTime)}</Metric>
      <Metric label="Gross P&L" className={pnlClass(trade.grossPnl)}>
        {formatCurrency(trade.grossPnl)}
      </Metric>
      <Metric label="Commission" badge={trade.commissionOverride === null ? undefined : 'Edited'}>
        {formatCurrency(trade.commission)}
      </Metric>
      <Metric wide label="Exit fills" hint="Each exit: contracts × price">
        <ExitFills key={trade.id} trade={trade} price={price} />
      </Metric>
    </TradeRows>
  );
}
