import { CalendarDays, CalendarRange } from 'lucide-react';
import type { PageProps } from '../journal/pageProps';
import { EmptyState } from '../kit/controls/EmptyState';
import { PropAccounts } from '../prop/PropAccounts';
import styles from './ReportsPage.module.css';
import { useReportsTab } from './useReportsTab';

export function ReportsPage(props: PageProps) {
  const [tab] = useReportsTab();
  return (
    <div role="tabpanel" id={`reports-panel-${tab}`} aria-labelledby={`reports-tab-${tab}`} className={styles.panel}>
      {tab === 'monthly' && <EmptyState icon={CalendarDays} title="Monthly reports are still to come" />}
      {tab === 'weekly' && <EmptyState icon={CalendarRange} title="Weekly reports are still to come" />}
      {tab === 'prop' && props.allTrades && <PropAccounts {...props} allTrades={props.allTrades} />}
    </div>
  );
}
