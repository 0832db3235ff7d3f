/*
 * Turns the filtered trades and the loaded screenshot covers into cards, narrows them by search
 * and bookmark, and shows them with an inspector and pop-ups. Data runs one way: trades and covers
 * give all, findCards gives cards, and the trades among those give shown, which feeds the
 * inspector and the stepping order. selected and open are independent: the first picks the trade
 * in the inspector, the second the one in the detail panel. The layout choices are persisted,
 * while search, bookmark filter and selection last only as long as the view is mounted.
 */
import { useCallback, useMemo, useState } from 'react';
import { kestrune } from '../../bridge/client';
import { tradesByDay } from '../../shared/stats/tradesByDay';
import type { StoredTrade } from '../../shared/trades/trade';
import { useDayPopups } from '../calendar/sessions/useDayPopups';
import { dateBounds } from '../journal/filter/period';
import type { PageProps } from '../journal/pageProps';
import { useLoaded } from '../kit/background/useLoaded';
import { useDisplay } from '../kit/display/DisplayProvider';
import { PageNotLoaded } from '../kit/messages/PageNotLoaded';
import { usePersistentState } from '../kit/preferences/preferences';
import { classNames } from '../kit/styles/classNames';
import { TradeDetailPanel } from '../trades/detail/TradeDetailPanel';
import { detailSteps } from '../trades/detailSteps';
import { CardGrid } from './CardGrid';
import { GalleryInspector } from './GalleryInspector';
import { GalleryToolbar } from './GalleryToolbar';
import styles from './GalleryView.module.css';
import { findCards, galleryCards } from './galleryCards';
import { type ImageSize, isImageSize, isPerRow, type PerRow } from './imageSizes';
import { NoCards } from './NoCards';

type GalleryViewProps = Pick<PageProps, 'allTrades' | 'filter'> & {
  /** What passes the page's filter. */
  trades: readonly StoredTrade[];
};

/** The trade in full, and the trades to step through: those that were shown when it was opened. */
type Open = { id: number; order: readonly number[] };

/** The screenshots of trades and sessions as cards, with the chosen trade beside them. */
export function GalleryView({ trades, allTrades, filter }: GalleryViewProps) {
  const { weekStart } = useDisplay();
  const [perRow, setPerRow] = usePersistentState<PerRow>('ui.galleryPerRow', 3, isPerRow);
  const [imageSize, setImageSize] = usePersistentState<ImageSize>('ui.galleryImageSize', 'medium', isImageSize);
  const [search, setSearch] = useState('');
  const [bookmarkedOnly, setBookmarkedOnly] = useState(false);
  // Only the id is kept here and in open, so the trade itself is looked up afresh and an edit to
  // it shows at once.
  const [selected, setSelected] = useState<number | null>(null);
  const [open, setOpen] = useState<Open | null>(null);

  // The key stands in for trades as the dependency, so an edit that leaves the screenshot counts
  // alone is no reason to load the covers again.
  const covers = useLoaded(() => kestrune.listGalleryCovers(), [useShotsKey(trades)]);
  const byDay = useMemo(() => tradesByDay(trades), [trades]);
  // The key is built from the counts of trades alone and says nothing of a session's own
  // screenshots, so the pop-ups are handed reload as well.
  const { openSession, popup } = useDayPopups(byDay, covers.reload);

  // Missing covers make all, and then cards, a missing value too. That differs from an empty list,
  // which means loaded with nothing to show.
  const all = useMemo(
    () => covers.value && galleryCards(trades, covers.value, dateBounds(filter.date, weekStart)),
    [trades, covers.value, filter.date, weekStart],
  );
  const cards = useMemo(() => all && findCards(all, search, bookmarkedOnly), [all, search, bookmarkedOnly]);
  const shown = useMemo(() => cards?.flatMap((card) => (card.kind === 'trade' ? card.trade : [])) ?? [], [cards]);
  // The ids are copied when the trade is opened, so a later change of search or filter doesn't
  // alter the order being stepped through.
  const openTrade = useCallback((id: number) => setOpen({ id, order: shown.map((trade) => trade.id) }), [shown]);

  // An empty array is truthy, so a gallery without cards goes on to NoCards. Only missing covers
  // stop here, with a retry if loading failed.
  if (!cards) {
    return covers.failed && <PageNotLoaded title="Your screenshots couldn’t be loaded" onRetry={covers.reload} />;
  }
  // The first shown trade steps in while none is selected or the selected one is filtered out.
  // selected stays as it was, so that trade is inspected again once it is back. With only session
  // cards there is none, and the inspector is left out.
  const inspected = shown.find(({ id }) => id === selected) ?? shown[0];
  // Looked for in the whole journal: a trade that a change takes off the page stays open under the trader's hands.
  const opened = open && allTrades?.find(({ id }) => id === open.id);

  // The grid gets the id of the inspected trade, not selected, so the marked card matches the
  // inspector also when the first trade stepped in. In the detail panel, stepping replaces the id
  // and keeps the order, and a null id closes it.
  return (
    <div className={classNames(styles.page, inspected && styles.withInspector)}>
      <GalleryToolbar
        search={search}
        onSearch={setSearch}
        bookmarkedOnly={bookmarkedOnly}
        onBookmarkedOnly={setBookmarkedOnly}
        perRow={perRow}
        onPerRow={setPerRow}
        imageSize={imageSize}
        onImageSize={setImageSize}
      />
      {cards.length === 0 ? (
        <NoCards search={search.trim()} bookmarkedOnly={bookmarkedOnly} />
      ) : (
        <CardGrid
          cards={cards}
          days={byDay}
          perRow={perRow}
          imageSize={imageSize}
          selected={inspected?.id}
          onSelect={setSelected}
          onOpenTrade={openTrade}
          onOpenSession={openSession}
        />
      )}
      {inspected && <GalleryInspector trade={inspected} onOpen={() => openTrade(inspected.id)} />}
      {opened && (
        <TradeDetailPanel
          trade={opened}
          {...detailSteps(open.order, opened.id, (id) => setOpen(id === null ? null : { ...open, id }))}
          layout="center"
        />
      )}
      {popup}
    </div>
  );
}

/** Another text whenever a trade on the page gains or loses a screenshot. */
function useShotsKey(trades: readonly StoredTrade[]): string {
  // Trade 4 with two screenshots and trade 7 with one give “4:2,7:1”. Strings compare by content,
  // so a new array with the same counts yields an equal key.
  return useMemo(
    () =>
      trades
        .filter(({ screenshotCount }) => screenshotCount > 0)
        .map(({ id, screenshotCount }) => `${id}:${screenshotCount}`)
        .join(),
    [trades],
  );
}
