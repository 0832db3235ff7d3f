/*
 * Lays out one trade in full, from its result down to its screenshots. Price format, risk,
 * estimated stop and R are worked out here and handed down, so that the sections agree. The path
 * from `usePnlPath` feeds the chart and, through `placeOfPrices`, a possible second block of
 * excursion rows. Tags, values, notes and screenshots are keyed by the trade's id, so going on to
 * another trade makes them anew instead of carrying state over.
 */
import { useMemo } from 'react';
import { kestrune } from '../../../bridge/client';
import { priceDecimals } from '../../../shared/trades/contracts';
import { estimatedStop, netPnl, plannedR, riskWithSource, rValue } from '../../../shared/trades/risk';
import type { StoredTrade } from '../../../shared/trades/trade';
import { formatPrice } from '../../../shared/values/format';
import { useJournal } from '../../journal/journal';
import { useResultUnit } from '../../journal/resultUnit';
import { classNames } from '../../kit/styles/classNames';
import { Screenshots } from '../screenshots/Screenshots';
import { TradeTags } from '../tags/TradeTags';
import { ExcursionRows } from './ExcursionRows';
import { ExecutionRows } from './ExecutionRows';
import { KeyStrip } from './KeyStrip';
import { NotesEditor } from './NotesEditor';
import { PricePathBar } from './PricePathBar';
import { placeOfPrices } from './placeOfPrices';
import { ResultLine } from './ResultLine';
import { RiskRows } from './RiskRows';
import styles from './TradeBody.module.css';
import { TradePnlChart } from './TradePnlChart';
import { TradeValues } from './TradeValues';
import { usePnlPath } from './usePnlPath';

type TradeBodyProps = {
  trade: StoredTrade;
  /** Shows risk, excursion and execution side by side whatever the width. */
  inColumns: boolean;
};

/** What the trade made, what it risked, how it went, and what was learnt from it. */
export function TradeBody({ trade, inColumns }: TradeBodyProps) {
  const { tagGroups, replaceTrade } = useJournal();
  const { rMode } = useResultUnit();
  const { id } = trade;
  const decimals = priceDecimals(trade.symbol);
  const price = (value: number) => formatPrice(value, decimals);
  const found = riskWithSource(trade);
  // The Risk section needs the source as well and gets `found`; the excursion rows need the amount
  // alone.
  const risk = found?.risk ?? null;
  // Gives way to the trade's own stop both in the price path and in the Risk section.
  const estimate = estimatedStop(trade);
  // `ResultLine` reads the same `rMode` for its label, which keeps number and label together.
  const r = rValue(trade, rMode);
  const { held, isCurrent } = usePnlPath(trade);
  // Worked out again only when the trade or the held path changes. Without a result, the second
  // excursion block is left out and the chart gets null.
  const awaited = useMemo(() => placeOfPrices(trade, held), [trade, held]);
  return (
    <div className={styles.scroll}>
      <div className={classNames(styles.body, inColumns && styles.inColumns)}>
        <ResultLine trade={trade} net={netPnl(trade)} r={r} />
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
          <div className={styles.excursion}>
            <ExcursionRows trade={trade} risk={risk} price={price} />
            {awaited && <ExcursionRows trade={awaited.trade} risk={risk} price={price} />}
          </div>
          <ExecutionRows trade={trade} price={price} />
        </div>
        <TradePnlChart trade={trade} held={held} isCurrent={isCurrent} awaited={awaited?.path ?? null} />
        {tagGroups && <TradeTags key={`tags ${id}`} trade={trade} groups={tagGroups} />}
        <TradeValues key={`values ${id}`} trade={trade} />
        <section>
          <h3>Notes</h3>
          <NotesEditor key={id} trade={trade} />
          {hasOwnWords(trade) && <p className="muted">Sierra Chart note: {trade.note}</p>}
        </section>
        <Screenshots
          key={`screenshots ${id}`}
          owner={{ tradeId: id }}
          count={trade.screenshotCount}
          onCountChange={async () => {
            // Read anew: by now the trader may have typed a note, or gone on to another trade.
            const fresh = await kestrune.updateJournalFields(id, {});
            // The request names no fields to change and serves to get the stored trade back;
            // without one in the answer the journal is left alone.
            if (fresh) replaceTrade(fresh);
          }}
        />
      </div>
    </div>
  );
}

/** A platform note often is nothing but the stop price, which stands under "Risk" already. */
function hasOwnWords({ note, importedStopPrice }: StoredTrade): boolean {
  // With an imported stop of 4512.25, the note "4512.25" becomes the same number and is hidden,
  // while "4512.25 late entry" becomes NaN, which equals nothing, and is shown. The blank check is
  // needed because `Number('')` is 0, which differs from such a stop and would show an empty note.
  return note.trim() !== '' && Number(note) !== importedStopPrice;
}
