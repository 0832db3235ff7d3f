/*
 * Shows the insights or the simulator in one tab panel, depending on the chosen tab. Both sit
 * behind the same gate, which hands them the trades. A plan tried in the insights is applied to
 * the simulator first, and then the tab changes. Until the whole journal is there, the gate's
 * trades stand in for it.
 */
import type { TradingPlan } from '../../shared/edge/plan/tradingPlan';
import type { PageProps } from '../journal/pageProps';
import { TradesGate } from '../journal/TradesGate';
import { applyPlanToSimulator } from '../simulator/applyPlanToSimulator';
import { SimulatorPage } from '../simulator/SimulatorPage';
import { EdgeInsights } from './EdgeInsights';
import { useEdgeTab } from './useEdgeTab';

export function EdgePage({ data, allTrades, filter }: PageProps) {
  const [tab, setTab] = useEdgeTab();
  const tryPlan = (plan: TradingPlan) => {
    applyPlanToSimulator(plan);
    setTab('simulator');
  };
  return (
    <div role="tabpanel" id={`edge-panel-${tab}`} aria-labelledby={`edge-tab-${tab}`}>
      <TradesGate data={data} emptyTitle="No trades yet">
        {(trades) =>
          tab === 'insights' ? (
            <EdgeInsights trades={trades} allTrades={allTrades ?? trades} filter={filter} onTryPlan={tryPlan} />
          ) : (
            <SimulatorPage trades={trades} allTrades={allTrades ?? trades} />
          )
        }
      </TradesGate>
    </div>
  );
}
