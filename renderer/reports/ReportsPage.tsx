/*
 * Shows the panel of the chosen reports tab: weekly or monthly reports once the gate hands over
 * trades, or the prop accounts. Without a separate list of the whole journal, the reports fall
 * back to the shown trades, while the prop tab leaves its panel empty.
 */
import type { PageProps } from '../journal/pageProps';
import { TradesGate } from '../journal/TradesGate';
import { PropAccounts } from '../prop/PropAccounts';
import { PeriodReports } from './PeriodReports';
import { useReportsTab } from './useReportsTab';

export function ReportsPage(props: PageProps) {
  const [tab] = useReportsTab();
  return (
    <div role="tabpanel" id={`reports-panel-${tab}`} aria-labelledby={`reports-tab-${tab}`}>
      {tab !== 'prop' && (
        <TradesGate data={props.data} emptyTitle="No trades yet">
          {(trades) => (
            <PeriodReports
              kind={tab === 'weekly' ? 'week' : 'month'}
              trades={trades}
              allTrades={props.allTrades ?? trades}
              filter={props.filter}
              today={props.today}
            />
          )}
        </TradesGate>
      )}
      {tab === 'prop' && props.allTrades && <PropAccounts {...props} allTrades={props.allTrades} />}
    </div>
  );
}
