import { TriangleAlert } from 'lucide-react';
import type { PageProps } from '../journal/pageProps';
import { findPage, type PageId } from '../journal/pages';
import { TradesNotLoaded } from '../journal/TradesGate';
import { useDisplay } from '../kit/display/DisplayProvider';
import { EmptyState } from '../kit/messages/EmptyState';
import { ErrorBoundary } from '../kit/messages/ErrorBoundary';
import { ContentArea } from './frame/ContentArea';
import { PAGE_VIEWS } from './pageViews';

type PageAreaProps = {
  page: PageId;
  pageProps: PageProps;
  /** Why the latest load of the trades failed; null when it went well. */
  failure: string | null;
};

/** The page on show, or why it can't be shown. */
export function PageArea({ page, pageProps, failure }: PageAreaProps) {
  const { dateFormat, timeFormat } = useDisplay();
  const { Page } = PAGE_VIEWS[page];
  const lacksTrades = pageProps.allTrades === null && findPage(page).filterable;
  return (
    // A new format makes the page anew too, so that every date and time is written in it. The settings page, where it is
    // chosen, stays as it stands.
    <ContentArea key={page === 'settings' ? page : `${page} ${dateFormat} ${timeFormat}`}>
      <ErrorBoundary name="Page" instead={<PageFailed />}>
        {lacksTrades && failure !== null ? <TradesNotLoaded failure={failure} /> : <Page {...pageProps} />}
      </ErrorBoundary>
    </ContentArea>
  );
}

function PageFailed() {
  return (
    <EmptyState icon={TriangleAlert} title="This page hit a problem" failed>
      Your trades are safe. Try another page, or restart the app.
    </EmptyState>
  );
}
