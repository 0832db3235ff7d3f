import type { PageProps } from '../journal/pageProps';
import { NoTradesYet } from '../journal/TradesGate';
import { useAccounts } from '../journal/useAccounts';
import { CalendarView } from './CalendarView';

/** Days, weeks, months and years by their results. Shows trades of any date: the filter's period says which month. */
export function CalendarPage(props: PageProps) {
  const { tradesAnyDate: trades, data } = props;
  // Without the prop accounts' limits the month's figures would move up a moment later.
  const accounts = useAccounts();
  if (trades === null) return null;
  if (data.total === 0) return <NoTradesYet title="Your calendar is empty" />;
  return accounts && <CalendarView {...props} trades={trades} accounts={accounts} />;
}
