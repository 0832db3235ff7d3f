import type { PageProps } from '../journal/pageProps';
import { SimulatorPage } from '../simulator/SimulatorPage';
import { EdgeInsights } from './EdgeInsights';
import { useEdgeTab } from './useEdgeTab';

export function EdgePage({ data, dayPopup }: PageProps) {
  const [tab] = useEdgeTab();
  if (!data.trades) return null;
  return (
    <div role="tabpanel" id={`edge-panel-${tab}`} aria-labelledby={`edge-tab-${tab}`}>
      {tab === 'insights' && <EdgeInsights trades={data.trades} settings={dayPopup} />}
      {tab === 'simulator' && <SimulatorPage trades={data.trades} settings={dayPopup} />}
    </div>
  );
}
