/*
 * Draws the tab bar of the reports and stores the choice through the hook that the page reads too.
 * The prefix "reports" has to match the element ids that the page's panel builds.
 */
import { CalendarDays, CalendarRange, ShieldCheck } from 'lucide-react';
import type { ReportsTab } from '../journal/pageTabs';
import { type Tab, Tabs } from '../kit/choices/Tabs';
import { useReportsTab } from './useReportsTab';

const TABS: readonly Tab<ReportsTab>[] = [
  { id: 'monthly', label: 'Monthly', icon: CalendarDays },
  { id: 'weekly', label: 'Weekly', icon: CalendarRange },
  { id: 'prop', label: 'Prop accounts', icon: ShieldCheck },
];

export function ReportsTabs() {
  const [tab, setTab] = useReportsTab();
  return <Tabs tabs={TABS} active={tab} onChange={setTab} label="Reports" idPrefix="reports" />;
}
