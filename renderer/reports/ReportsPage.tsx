import type { PageProps } from '../journal/pageProps';
import { PropAccounts } from '../prop/PropAccounts';
import { PeriodReports } from './PeriodReports';
import styles from './ReportsPage.module.css';
import { useReportsTab } from './useReportsTab';

export function ReportsPage(props: PageProps) {
  const [tab] = useReportsTab();
  const { trades } = props.data;
  return (
    <div role="tabpanel" id={`reports-panel-${tab}`} aria-labelledby={`reports-tab-${tab}`} className={styles.panel}>
      {tab !== 'prop' && trades && (
        <PeriodReports
          kind={tab === 'weekly' ? 'week' : 'month'}
          trades={trades}
          filter={props.filter}
          settings={props.dayPopup}
        />
      )}
      {tab === 'prop' && props.allTrades && <PropAccounts {...props} allTrades={props.allTrades} />}
    </div>
  );
}
