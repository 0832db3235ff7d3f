import { type ReactNode, useCallback, useState } from 'react';
import type { StoredTrade } from '../../../shared/trades/trade';
import { type ShowTrades, useTradesWindow } from '../../trades/windows/useTradesWindow';
import { SimTradesWindow } from './SimTradesWindow';
import type { ComparedRuns, SimTradesView } from './simTradeRows';

/** Opens trades as traded beside what a simulated run made of them. */
export type ShowSimTrades = (view: SimTradesView) => void;

/** The window that a page of simulations opens trades in: the plain one, or the one that compares two runs. */
export function useSimTradesWindow(
  trades: readonly StoredTrade[] | null,
  /** Those that the page compares now; while it has none, the window shows those that were clicked. */
  runs: ComparedRuns | null,
): {
  show: ShowTrades;
  showSim: ShowSimTrades;
  tradesWindow: ReactNode;
} {
  const { show, tradesWindow } = useTradesWindow(trades);
  const [view, setView] = useState<SimTradesView | null>(null);
  const showSim = useCallback<ShowSimTrades>((next) => {
    if (next.groups[next.index]?.ids.length) setView(next);
  }, []);
  if (!view) return { show, showSim, tradesWindow };

  const stepTo = (index: number) => (view.groups[index] ? () => setView({ ...view, index }) : undefined);
  const simWindow = (
    <SimTradesWindow
      // Each group begins anew, with nothing ticked and no trade open.
      key={view.index}
      view={view}
      trades={trades}
      runs={runs ?? view}
      onClose={() => setView(null)}
      onPrevious={stepTo(view.index - 1)}
      onNext={stepTo(view.index + 1)}
    />
  );
  return { show, showSim, tradesWindow: simWindow };
}
