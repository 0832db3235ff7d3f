import { type ReactNode, useCallback, useMemo, useState } from 'react';
import type { StoredTrade } from '../../../shared/trades/trade';
import type { TradeGroup } from '../../../shared/trades/tradeGroup';
import { DayTradesDialog } from './DayTradesDialog';

/** Opens the trades behind a figure. `kicker` says what was clicked, `unit` what a step to the next group moves by. */
export type ShowTrades = (kicker: string, unit: string, groups: readonly TradeGroup[], index: number) => void;

type Shown = { kicker: string; unit: string; groups: readonly TradeGroup[]; index: number };

/** The window that the figures of a page open their trades in, for the page to place. */
export function useTradesWindow(trades: readonly StoredTrade[] | null): { show: ShowTrades; tradesWindow: ReactNode } {
  const [shown, setShown] = useState<Shown | null>(null);
  const show = useCallback<ShowTrades>((kicker, unit, groups, index) => {
    const chosen = groups[index];
    if (!chosen || chosen.ids.length === 0) return;
    const filled = groups.filter(({ ids }) => ids.length > 0);
    setShown({ kicker, unit, groups: filled, index: filled.indexOf(chosen) });
  }, []);

  const isOpen = shown !== null;
  const byId = useMemo(() => new Map(isOpen ? trades?.map((trade) => [trade.id, trade]) : []), [trades, isOpen]);
  const group = shown?.groups[shown.index];
  const listed = useMemo(() => group?.ids.flatMap((id) => byId.get(id) ?? []) ?? [], [group, byId]);
  if (!shown || !group) return { show, tradesWindow: null };

  const { kicker, unit, groups, index } = shown;
  const stepTo = (next: number) => (groups[next] ? () => setShown({ ...shown, index: next }) : undefined);
  const tradesWindow = (
    <DayTradesDialog
      // Each group begins anew, with nothing ticked and its own trade open.
      key={`${kicker} ${index}`}
      day=""
      trades={listed}
      heading={{ kicker, title: group.title, unit }}
      initialTradeId={group.tradeId}
      step={{ position: index + 1, count: groups.length }}
      onPreviousDay={stepTo(index - 1)}
      onNextDay={stepTo(index + 1)}
      onClose={() => setShown(null)}
    />
  );
  return { show, tradesWindow };
}
