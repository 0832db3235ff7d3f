import { useCallback, useDeferredValue, useMemo, useState } from 'react';
import type { Account } from '../../shared/accounts/accounts';
import { byExitTime } from '../../shared/stats/byExitTime';
import type { StoredTrade } from '../../shared/trades/trade';
import type { PageProps } from '../journal/pageProps';
import { useResultUnit } from '../journal/resultUnit';
import { EnlargedChart } from '../kit/charts/EnlargedChart';
import { ExpandableChart } from '../kit/charts/ExpandableChart';
import { PaneGrid } from '../kit/grid/PaneGrid';
import { useArrangedLayout } from '../kit/grid/useArrangedLayout';
import { ScrollGuide } from '../kit/scrollGuide/ScrollGuide';
import { useTradesWindow } from '../trades/windows/useTradesWindow';
import { CHART_PANES } from './charts/chartPanes';
import { DASHBOARD_LAYOUT } from './dashboardLayout';
import { GRID_PANES, paneTitle } from './dashboardPanes';
import { OVERVIEW_PANES } from './overview/overviewPanes';
import { useOverview } from './overview/useOverview';
import { type ChartPaneId, isCalendarPane, isChartPane, isOverviewPane, type PaneId } from './paneIds';
import { useCalendarPanes } from './useCalendarPanes';

type DashboardViewProps = PageProps & {
  trades: readonly StoredTrade[];
  accounts: readonly Account[];
  /** Whether the first drawing too leaves all but the figures to a second one. */
  figuresFirst: boolean;
};

const NOTHING_YET = { tradesAnyDate: null, charted: { trades: [], counted: [] } };

export function DashboardView(props: DashboardViewProps) {
  const { customizing, onCustomizingChange } = props;
  const { unit, counted: withResult } = useResultUnit();
  const { layout, setLayout, arranging } = useArrangedLayout(DASHBOARD_LAYOUT);
  const [root, setRoot] = useState<HTMLElement | null>(null);
  const [enlarged, setEnlarged] = useState<string>();

  const trades = useMemo(() => byExitTime(props.trades), [props.trades]);
  const counted = useMemo(() => withResult(trades), [withResult, trades]);
  const { show, tradesWindow } = useTradesWindow(trades);

  const overview = useOverview({ ...props, trades, counted, show });
  // All below follows in a second drawing that lets clicks and keys through: the result at the top never waits for it.
  const { tradesAnyDate } = props;
  const latest = useMemo(() => ({ tradesAnyDate, charted: { trades, counted } }), [tradesAnyDate, trades, counted]);
  const shown = useDeferredValue(latest, props.figuresFirst ? NOTHING_YET : latest);
  const { charted } = shown;
  const calendars = useCalendarPanes({ ...props, tradesAnyDate: shown.tradesAnyDate });
  const chart = useCallback(
    (id: ChartPaneId) => {
      const Chart = CHART_PANES[id];
      return <Chart title={paneTitle(id, unit)} {...charted} show={show} />;
    },
    [unit, charted, show],
  );
  const pane = (id: PaneId) => {
    if (isOverviewPane(id)) {
      const Card = OVERVIEW_PANES[id];
      return <Card {...overview} />;
    }
    if (shown === NOTHING_YET) return null;
    if (isCalendarPane(id)) return calendars.panes[id];
    return <ExpandableChart onExpand={() => setEnlarged(id)}>{chart(id)}</ExpandableChart>;
  };

  // In reading order.
  const charts = useMemo(
    () =>
      layout.grid
        .filter((box) => !box.hidden)
        .sort((a, b) => a.y - b.y || a.x - b.x)
        .flatMap(({ id }) => (isChartPane(id) ? [{ id, title: paneTitle(id, unit), chart: chart(id) }] : [])),
    [layout.grid, unit, chart],
  );

  return (
    <>
      {!customizing && <ScrollGuide root={root} label="Jump to a Dashboard box" />}
      <div ref={setRoot} aria-busy={shown !== latest}>
        <PaneGrid
          name="Dashboard"
          panes={GRID_PANES[unit]}
          boxes={layout.grid}
          onBoxesChange={(grid) => setLayout({ ...layout, grid })}
          arranging={arranging}
          customizing={customizing}
          onCustomizingChange={onCustomizingChange}
        >
          {pane}
        </PaneGrid>
      </div>
      <EnlargedChart charts={charts} shown={enlarged} onShow={setEnlarged} keysActive={tradesWindow === null} />
      {calendars.popup}
      {tradesWindow}
    </>
  );
}
