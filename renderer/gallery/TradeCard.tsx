/*
 * Draws one trade of the gallery as a card: a click hands the trade's id to `onSelect`, a double
 * click to `onOpen`. The unit from `useResultUnit` gives both the mode for the R value and the
 * function that writes the result, so both figures on a card go by one setting.
 */
import { Bookmark } from 'lucide-react';
import { memo } from 'react';
import { rValue } from '../../shared/trades/risk';
import { formatDateTime, plural } from '../../shared/values/format';
import { useResultUnit } from '../journal/resultUnit';
import { SideBadge } from '../trades/table/tradeCells';
import { CardFrame } from './CardFrame';
import type { TradeCover } from './galleryCards';

type TradeCardProps = {
  card: TradeCover;
  selected: boolean;
  onSelect: (id: number) => void;
  onOpen: (id: number) => void;
};

/**
 * `memo` skips a render only while all four props are identical, so the parent has to keep the
 * same `card` object and the same two callbacks. A double click brings two clicks with it, so
 * `onSelect` is called before `onOpen` and has to bear being called twice.
 */
export const TradeCard = memo(function TradeCard({ card, selected, onSelect, onOpen }: TradeCardProps) {
  const { trade, cover } = card;
  const { rMode, of } = useResultUnit();
  const side = trade.direction === 'long' ? 'Long' : 'Short';
  return (
    <CardFrame
      aria-pressed={selected}
      onClick={() => onSelect(trade.id)}
      onDoubleClick={() => onOpen(trade.id)}
      head={
        <>
          <b>{trade.symbol}</b>
          <SideBadge direction={trade.direction} />
        </>
      }
      date={formatDateTime(trade.entryTime)}
      picture={{ fileName: cover, count: trade.screenshotCount, alt: `${trade.symbol} ${side} chart` }}
      count={plural(trade.quantity, 'contract')}
      r={rValue(trade, rMode)}
      mark={trade.bookmarked && <Bookmark role="img" aria-label="Bookmarked" />}
      result={of(trade)}
      notes={trade.journalNote}
    />
  );
});
