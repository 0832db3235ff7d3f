import { priceDecimals } from '../../../shared/trades/contracts';
import { estimatedStop, netPnl, plannedR, type RMode, riskWithSource, rValue } from '../../../shared/trades/risk';
import type { StoredTrade } from '../../../shared/trades/trade';
import { formatPrice } from '../../../shared/values/format';
import { classNames } from '../../kit/controls/classNames';
import { ExcursionRows } from './ExcursionRows';
import { ExecutionRows } from './ExecutionRows';
import { KeyStrip } from './KeyStrip';
import { NotesEditor } from './NotesEditor';
import { PricePathBar } from './PricePathBar';
import { ResultLine } from './ResultLine';
import { RiskRows } from './RiskRows';
import styles from './TradeBody.module.css';
import { TradePnlChart } from './TradePnlChart';
import { TradeValues } from './TradeValues';

type TradeBodyProps = {
  trade: StoredTrade;
  rMode: RMode;
  /** Shows risk, excursion and execution side by side whatever the width. */
  inColumns: boolean;
  onTradeUpdated: (trade: StoredTrade) => void;
};

/** What the trade made, what it risked, how it went, and what was learnt from it. */
export function TradeBody({ trade, rMode, inColumns, onTradeUpdated }: TradeBodyProps) {
  const decimals = priceDecimals(trade.symbol);
  const price = (value: number) => formatPrice(value, decimals);
  const found = riskWithSource(trade);
  const risk = found?.risk ?? null;
  const estimate = estimatedStop(trade);
  const r = rValue(trade, rMode);
  return (
    <div className={styles.scroll}>
      <div className={classNames(styles.body, inColumns && styles.inColumns)}>
        <ResultLine trade={trade} net={netPnl(trade)} r={r} rMode={rMode} />
        <KeyStrip trade={trade}>
          <PricePathBar
            direction={trade.direction}
            entry={trade.entryPrice}
            exit={trade.exitPrice}
            stop={trade.stopPrice ?? estimate}
            target={trade.targetPrice}
            price={price}
            resultR={r}
            plannedR={plannedR(trade)}
          />
        </KeyStrip>
        <div className={styles.columns}>
          <RiskRows trade={trade} risk={found} estimate={estimate} price={price} />
          <ExcursionRows trade={trade} risk={risk} price={price} onTradeUpdated={onTradeUpdated} />
          <ExecutionRows trade={trade} price={price} />
        </div>
        <TradePnlChart trade={trade} />
        <TradeValues key={`values ${trade.id}`} trade={trade} onTradeUpdated={onTradeUpdated} />
        <section>
          <h3>Notes</h3>
          <NotesEditor key={trade.id} trade={trade} onTradeUpdated={onTradeUpdated} />
          {hasOwnWords(trade) && <p className="muted">Sierra Chart note: {trade.note}</p>}
        </section>
      </div>
    </div>
  );
}

/** A platform note often is nothing but the stop price, which stands under "Risk" already. */
function hasOwnWords({ note, importedStopPrice }: StoredTrade): boolean {
  return note.trim() !== '' && Number(note) !== importedStopPrice;
}
