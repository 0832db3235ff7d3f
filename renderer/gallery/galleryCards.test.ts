/*
 * Checks which cards `galleryCards` makes and in what order, and how `findCards` narrows them. The
 * tests share one set of trades and covers, and the search cases run on the cards of June 9 and 10
 * made from it.
 */
import { expect, it } from 'vitest';
import { testTrade } from '../../shared/stats/testTrade';
import { findCards, type GalleryCard, galleryCards } from './galleryCards';

const at = (entryTime: string) => ({ entryTime, exitTime: entryTime });
/**
 * Trades 9 and 10 are entered at the same moment, so their ids decide. The ids are padded in the
 * key, as "9" would otherwise stand above "10" when compared as text. Trade 12 has no cover and
 * gets no card, though its note has the word "low".
 */
const trades = [
  testTrade({ id: 9, ...at('2026-06-09T09:41:00'), journalNote: 'Reclaimed the low' }),
  testTrade({ id: 10, ...at('2026-06-09T09:41:00'), bookmarked: true }),
  testTrade({ id: 11, ...at('2026-06-10T10:00:00') }),
  testTrade({ id: 12, ...at('2026-06-10T11:00:00'), journalNote: 'No picture of the low' }),
];
/**
 * Cover 99 belongs to no trade. The sessions of June 8 and 11 lie one day outside the period on
 * either side.
 */
const covers = {
  trades: [9, 10, 11, 99].map((tradeId) => ({ tradeId, fileName: `${tradeId}.png` })),
  sessions: ['2026-06-08', '2026-06-09', '2026-06-11'].map((day) => ({
    day,
    fileName: `${day}.png`,
    count: 1,
    notes: 'Low of the week, reclaimed',
  })),
};
/**
 * A trade shows as a number and a session as the two digits of its day, so that trade 9 and
 * session '09' can't be mixed up.
 */
const named = (cards: readonly GalleryCard[]) =>
  cards.map((card) => (card.kind === 'trade' ? card.trade.id : card.day.slice(8)));
const cards = galleryCards(trades, covers, { from: '2026-06-09', to: '2026-06-10' });

// The empty period of the second check sets no bounds, so all three sessions come through.
it('shows the newest first, a session above its trades', () => {
  expect(named(cards)).toEqual([11, '09', 10, 9]);
  expect(named(galleryCards([], covers, {}))).toEqual(['11', '09', '08']);
});

// "LOW  claim" shows that case and extra blanks don't matter and that part of a word is enough, as
// in "Reclaimed". A blank search leaves only the bookmark to decide. In the last case trade 10 is
// bookmarked but lacks the word, while trade 9 has the word but no bookmark.
it.each([
  ['LOW  claim', false, ['09', 9]],
  [' ', true, [10]],
  ['low', true, []],
])('finds "%s", bookmarked only: %s', (search, bookmarkedOnly, expected) =>
  expect(named(findCards(cards, search, bookmarkedOnly))).toEqual(expected),
);
