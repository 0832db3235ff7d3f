import type { TradingPlan } from '../../shared/edge/plan/tradingPlan';
import type { PageProps } from '../journal/pageProps';
import { applyPlanToSimulator } from '../simulator/applyPlanToSimulator';
import { SimulatorPage } from '../simulator/SimulatorPage';
import { EdgeInsights } from './EdgeInsights';
import { useEdgeTab } from './useEdgeTab';

export function EdgePage({ data, dayPopup }: PageProps) {
  const [tab, setTab] = useEdgeTab();
  const tryPlan = (plan: TradingPlan) => {
    applyPlanToSimulator(plan);
    setTab('simulator');
  };
  if (!data.trades) return null;
  return (
    <div role="tabpanel" id={`edge-panel-${tab}`} aria-labelledby={`edge-tab-${tab}`}>
      {tab === 'insights' && <EdgeInsights trades={data.trades} settings={dayPopup} onTryPlan={tryPlan} />}
      {tab === 'simulator' && <SimulatorPage trades={data.trades} settings={dayPopup} />}
    </div>
  );
}
