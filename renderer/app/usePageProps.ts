/*
 * Gathers the trade filter, today's date and the page switch into the one props object that a page
 * receives. The trades go through useTradeFilter with the page on show, and whatever that returns
 * beyond the named fields is handed back beside pageProps.
 */
import type { StoredTrade } from '../../shared/trades/trade';
import { type PageTradeFilter, useTradeFilter } from '../journal/filter/useTradeFilter';
import type { PageProps } from '../journal/pageProps';
import { useToday } from '../journal/useToday';
import { openSection } from '../settings/settingsSections';
import type { PageSwitch } from './usePageSwitch';

type PagePropsSource = Pick<PageTradeFilter, 'meaning' | 'findAnyDate' | 'countHidden'> & { pageProps: PageProps };

/** What the page on show gets: the trades that pass the filter, and the ways to other pages. */
export function usePageProps(pages: PageSwitch, trades: readonly StoredTrade[] | null): PagePropsSource {
  const { page, navigate, customizing, setCustomizing } = pages;
  const today = useToday();
  const { filter, setFilter, clearFilter, passing, filtered, anyDate, ...asked } = useTradeFilter(page, trades, today);
  // While trades is null the total reads 0, but allTrades stays null, so only the latter tells
  // trades that are not there yet from an empty journal.
  const pageProps: PageProps = {
    data: { trades: filtered, passing, total: trades?.length ?? 0, onClearFilters: clearFilter },
    allTrades: trades,
    tradesAnyDate: anyDate,
    filter,
    onFilterChange: setFilter,
    today,
    navigate,
    openSettings(section) {
      openSection(section);
      navigate('settings');
    },
    customizing,
    onCustomizingChange: setCustomizing,
  };
  return { pageProps, ...asked };
}
