/*
 * Sums up one trade beside the gallery, with a button that hands control back through onOpen. It
 * keeps no state: the trade comes in as a prop, tag names come from the journal, and the unit of
 * the result comes from useResultUnit. Sections adapt to what the trade has, so tags without a
 * known name are left out and blank notes are replaced by a short text.
 */
import { ArrowUpRight } from 'lucide-react';
import { priceDecimals } from '../../shared/trades/contracts';
import { durationSeconds, rValue } from '../../shared/trades/risk';
import type { StoredTrade } from '../../shared/trades/trade';
import { formatDateTime, formatDuration, formatNumber, formatPrice, formatR } from '../../shared/values/format';
import { useJournal } from '../journal/journal';
import { pnlClass } from '../journal/pnlClass';
import { useResultUnit } from '../journal/resultUnit';
import { signed } from '../journal/signed';
import { Button } from '../kit/buttons/Button';
import { classNames } from '../kit/styles/classNames';
import { SideBadge } from '../trades/table/tradeCells';
import { ExcursionTrack } from './ExcursionTrack';
import styles from './GalleryInspector.module.css';

type GalleryInspectorProps = { trade: StoredTrade; onOpen: () => void };

/** The chosen trade in short, beside the pictures. */
export function GalleryInspector({ trade, onOpen }: GalleryInspectorProps) {
  const { tagGroups } = useJournal();
  const { unit, rMode, of, format } = useResultUnit();
  const { symbol, direction, entryTime, entryPrice, exitPrice, grossPnl, quantity, journalNote } = trade;
  // The result in the chosen unit, or null when the trade has none. Null is caught before pnlClass
  // and signed in the heading, which shows a dash instead.
  const result = of(trade);
  // R accompanies a result in dollars only. In another unit it stays null, and null drops its line
  // from the heading.
  const r = unit === 'dollars' ? rValue(trade, rMode) : null;
  // Shared by the entry and exit price, so both are formatted with the same decimals.
  const decimals = priceDecimals(symbol);
  // The journal may have no tag groups to give; the empty list then leaves out the whole tags
  // section.
  const tags = tagGroups?.flatMap((group) => group.tags) ?? [];
  // The trade holds only tag ids, so names are looked up across all groups. An id without a match
  // falls back to an empty array, which flatMap flattens away: ids 1, 2 and 9 with only 1 and 2
  // known give two badges. The order is that of the trade's tags, not of the groups.
  const named = trade.tags.flatMap(({ tagId }) => tags.find(({ id }) => id === tagId) ?? []);

  // The exit price takes its colour from grossPnl rather than from the result, so the colour
  // doesn't change with the chosen unit and is there even when the result is null.
  return (
    <aside
      aria-label={`${symbol} ${direction === 'long' ? 'Long' : 'Short'} trade`}
      className={classNames('card', styles.inspector)}
    >
      <div>
        <header>
          <div>
            <h2>
              {symbol} <SideBadge direction={direction} />
            </h2>
            <p className="small muted">{formatDateTime(entryTime)}</p>
          </div>
          <div>
            <p className={classNames('figure', result === null ? 'none' : pnlClass(result))}>
              {result === null ? '—' : signed(result, format)}
            </p>
            {r !== null && <p className={classNames('small', pnlClass(r))}>{formatR(r)}</p>}
          </div>
        </header>
        <dl className="facts">
          <div>
            <dt>Entry price</dt>
            <dd>{formatPrice(entryPrice, decimals)}</dd>
          </div>
          <div>
            <dt>Exit price</dt>
            <dd className={pnlClass(grossPnl)}>{formatPrice(exitPrice, decimals)}</dd>
          </div>
          <div>
            <dt>Duration</dt>
            <dd>{formatDuration(durationSeconds(trade))}</dd>
          </div>
          <div>
            <dt>Contracts</dt>
            <dd>
              {formatNumber(quantity)} {symbol}
            </dd>
          </div>
        </dl>
        <ExcursionTrack trade={trade} />
        {named.length > 0 && (
          <>
            <h3>Strategy and checklist</h3>
            <ul aria-label="Strategy and checklist" className="badges">
              {named.map(({ id, name }) => (
                <li key={id} className="badge">
                  {name}
                </li>
              ))}
            </ul>
          </>
        )}
        <h3>Notes</h3>
        {journalNote.trim() === '' ? <p className="muted">No notes</p> : <p className={styles.notes}>{journalNote}</p>}
      </div>
      <Button onClick={onOpen}>
        Open trade
        <ArrowUpRight aria-hidden />
      </Button>
    </aside>
  );
}
