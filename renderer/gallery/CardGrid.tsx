/*
 * Lays the cards out in rows of perRow and leaves it to RowsInView to ask for a row by its number.
 * The row keys and the slice that fills a row must cut the cards at the same places, so both count
 * by perRow. Trade cards can be selected and opened, while a session card gets the trades of its
 * day and can only be opened.
 */
import { useMemo } from 'react';
import type { TradesByDay } from '../../shared/stats/tradesByDay';
import { RowsInView } from '../kit/rows/RowsInView';
import styles from './CardGrid.module.css';
import type { GalleryCard } from './galleryCards';
import { IMAGE_SIZES, type ImageSize, type PerRow } from './imageSizes';
import { SessionCard } from './SessionCard';
import { TradeCard } from './TradeCard';

type CardGridProps = {
  cards: readonly GalleryCard[];
  days: TradesByDay;
  perRow: PerRow;
  imageSize: ImageSize;
  /** The trade that stands beside the grid. */
  selected: number | undefined;
  onSelect: (id: number) => void;
  onOpenTrade: (id: number) => void;
  onOpenSession: (day: string) => void;
};

/** What stands above and below a card's picture. */
const WORDS_HEIGHT = 111;
const GAP = 12;

export function CardGrid(props: CardGridProps) {
  const { cards, days, perRow, imageSize, selected, onSelect, onOpenTrade, onOpenSession } = props;
  const picture = IMAGE_SIZES[imageSize];
  // One key for each row, taken from its first card: seven cards at three per row give keys from
  // cards 0, 3 and 6. perRow is part of the key, so another count renews every key, even that of a
  // row whose first card stays.
  const rowKeys = useMemo(
    () => cards.filter((_, place) => place % perRow === 0).map(({ key }) => `${perRow} ${key}`),
    [cards, perRow],
  );
  // At three per row, row 1 draws cards 3 to 5. slice stops at the end of the list, so the last
  // row may hold fewer.
  return (
    <RowsInView keys={rowKeys} rowHeight={picture + WORDS_HEIGHT} gap={GAP}>
      {(row) => (
        <div className={styles.row} style={{ '--per-row': perRow, '--picture': `${picture}px` }}>
          {cards
            .slice(row * perRow, (row + 1) * perRow)
            .map((card) =>
              card.kind === 'trade' ? (
                <TradeCard
                  key={card.key}
                  card={card}
                  selected={card.trade.id === selected}
                  onSelect={onSelect}
                  onOpen={onOpenTrade}
                />
              ) : (
                <SessionCard key={card.key} card={card} trades={days.get(card.day)} onOpen={onOpenSession} />
              ),
            )}
        </div>
      )}
    </RowsInView>
  );
}
