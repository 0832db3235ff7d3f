import type { PageProps } from '../journal/pageProps';
import { NoTradesYet } from '../journal/TradesGate';
import { CalendarView } from './CalendarView';

/** Days, weeks, months and years by their results. Shows trades of any date: the filter's period says which month. */
export function CalendarPage(props: PageProps) {
  const { tradesAnyDate: trades, data } = props;
  if (trades === null) return null;
  if (data.total === 0) return <NoTradesYet title="Your calendar is empty" />;
  return <CalendarView {...props} trades={trades} />;
}
