/*
 * Draws the bar that switches between the insights and the simulator. Its idPrefix has to agree
 * with the edge ids on the panel in EdgePage.
 */
import { FlaskConical, Lightbulb } from 'lucide-react';
import type { EdgeTab } from '../journal/pageTabs';
import { type Tab, Tabs } from '../kit/choices/Tabs';
import { useEdgeTab } from './useEdgeTab';

const TABS: readonly Tab<EdgeTab>[] = [
  { id: 'insights', label: 'Insights', icon: Lightbulb },
  { id: 'simulator', label: 'Simulator', icon: FlaskConical },
];

export function EdgeTabs() {
  const [tab, setTab] = useEdgeTab();
  return <Tabs tabs={TABS} active={tab} onChange={setTab} label="Insights" idPrefix="edge" />;
}
