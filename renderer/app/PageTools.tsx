import { FilterBar } from '../journal/filter/FilterBar';
import type { PageProps } from '../journal/pageProps';
import { findPage, type PageId } from '../journal/pages';
import { InTopBar } from '../kit/InTopBar';
import { useReportsTab } from '../reports/useReportsTab';
import { PAGE_VIEWS } from './pageViews';

type PageToolsProps = { page: PageId; pageProps: PageProps };

/** What stands in the top bar: the page's tabs, the filter, and what the page adds at the end. */
export function PageTools({ page, pageProps }: PageToolsProps) {
  const { data, allTrades, filter, onFilterChange, today } = pageProps;
  const { Tabs, TopBarEnd } = PAGE_VIEWS[page];
  const [reportsTab] = useReportsTab();
  // Prop accounts are judged on all their trades.
  const isFiltered = findPage(page).filterable && !(page === 'reports' && reportsTab === 'prop');
  return (
    <>
      <InTopBar>{Tabs && <Tabs />}</InTopBar>
      <InTopBar>
        {isFiltered && allTrades !== null && allTrades.length > 0 && (
          <FilterBar
            filter={filter}
            onChange={onFilterChange}
            allTrades={allTrades}
            matchCount={data.passing?.length ?? 0}
            today={today}
            keepsSummary={page === 'calendar'}
          />
        )}
      </InTopBar>
      <InTopBar>{TopBarEnd && <TopBarEnd {...pageProps} />}</InTopBar>
    </>
  );
}
