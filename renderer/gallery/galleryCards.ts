import type { GalleryCovers } from '../../shared/trades/screenshots';
import type { StoredTrade } from '../../shared/trades/trade';
import { compareText } from '../../shared/values/compareText';
import { matches, searchText, searchWords } from '../../shared/values/matches';
import { type DayBounds, isWithin } from '../journal/filter/period';

export type TradeCover = { kind: 'trade'; trade: StoredTrade; cover: string };
export type SessionCover = { kind: 'session'; day: string; cover: string; count: number; notes: string };

/** A picture with what it is of. `text` is what it is found by. */
export type GalleryCard = { key: string; text: string } & (TradeCover | SessionCover);

/**
 * The trades that have screenshots, and the period's sessions that do, newest first. A session stands above the trades
 * of its day.
 */
export function galleryCards(trades: readonly StoredTrade[], covers: GalleryCovers, period: DayBounds): GalleryCard[] {
  const coverOf = new Map(covers.trades.map(({ tradeId, fileName }) => [tradeId, fileName]));
  const cards: GalleryCard[] = [];
  for (const trade of trades) {
    const cover = coverOf.get(trade.id);
    if (cover === undefined) continue;
    const key = `${trade.entryTime}#${String(trade.id).padStart(12, '0')}`;
    cards.push({ kind: 'trade', key, text: searchText(trade.journalNote), trade, cover });
  }
  for (const { day, fileName, count, notes } of covers.sessions) {
    if (!isWithin(day, period)) continue;
    // No character of a time comes after the "~".
    cards.push({ kind: 'session', key: `${day}~`, text: searchText(notes), day, cover: fileName, count, notes });
  }
  return cards.sort((a, b) => compareText(b.key, a.key));
}

/** Only trades can be bookmarked. */
export function findCards(cards: readonly GalleryCard[], search: string, bookmarkedOnly: boolean): GalleryCard[] {
  const words = searchWords(search);
  return cards.filter(
    (card) => matches(card.text, words) && (!bookmarkedOnly || (card.kind === 'trade' && card.trade.bookmarked)),
  );
}
