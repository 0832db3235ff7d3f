/*
 * Lays out the dashboard's panes and the windows over them. The trades are sorted by exit time
 * once, and that list with its counted part feeds both overview and charts, so their figures
 * agree. The pane function picks what to draw for an id, and the same chart builder serves the
 * small pane and the enlarged view. Until isFilled is set, only overview panes have content.
 */
import { useCallback, useMemo, useState } from 'react';
import type { CommissionSetup } from '../../shared/accounts/commissions';
import { byExitTime } from '../../shared/stats/byExitTime';
import type { StoredTrade } from '../../shared/trades/trade';
import type { PageProps } from '../journal/pageProps';
import { ResultUnitContext, type UnitChoice, useResultUnit } from '../journal/resultUnit';
import { EnlargedChart } from '../kit/charts/EnlargedChart';
import { ExpandableChart } from '../kit/charts/ExpandableChart';
import { PaneGrid } from '../kit/grid/PaneGrid';
import { useArrangedLayout } from '../kit/grid/useArrangedLayout';
import type { ShowTrades } from '../trades/windows/useTradesWindow';
import { CHART_PANES } from './charts/chartPanes';
import { DASHBOARD_LAYOUT } from './dashboardLayout';
import { gridPanes, paneTitle } from './dashboardPanes';
import { OVERVIEW_PANES } from './overview/overviewPanes';
import { useOverview } from './overview/useOverview';
import { type ChartPaneId, isCalendarPane, isChartPane, isOverviewPane, type PaneId } from './paneIds';
import { useCalendarPanes } from './useCalendarPanes';

type DashboardGridProps = PageProps & {
  /**
   * May come in any order; the component sorts them itself.
   */
  trades: readonly StoredTrade[];
  setup: CommissionSetup;
  /** Whether there is more than the overview yet. */
  isFilled: boolean;
  /** Whether the trader has meanwhile chosen other trades or another unit. */
  isOutdated: boolean;
  /** The unit chosen by now, for the windows over the page. */
  chosenUnit: UnitChoice;
  show: ShowTrades;
  /** Whether the trades behind a figure are open. */
  isCovered: boolean;
};

/** All panes with the figures of the same trades, in the unit of `useResultUnit`. */
export function DashboardGrid(props: DashboardGridProps) {
  const { isFilled, show, customizing, onCustomizingChange } = props;
  const result = useResultUnit();
  const panes = useMemo(() => gridPanes(result), [result]);
  const { layout, setLayout, arranging } = useArrangedLayout(DASHBOARD_LAYOUT);
  // The id of the chart shown large; undefined while none is.
  const [enlarged, setEnlarged] = useState<string>();

  const trades = useMemo(() => byExitTime(props.trades), [props.trades]);
  // Taken from the sorted list, so that charts get both lists in the same order.
  const counted = useMemo(() => result.counted(trades), [result, trades]);
  // The sorted trades stand after the spread and so replace the unsorted ones in props.
  const overview = useOverview({ ...props, trades, counted });
  // Null holds back the trades of any date until the calendar panes are to be filled.
  const calendars = useCalendarPanes({ ...props, tradesAnyDate: isFilled ? props.tradesAnyDate : null });
  // Kept stable because the list for the enlarged view is built from it. A show function that is
  // new on every render would rebuild that list each time.
  const chart = useCallback(
    (id: ChartPaneId) => {
      const Chart = CHART_PANES[id];
      return <Chart title={paneTitle(id, result)} trades={trades} counted={counted} show={show} />;
    },
    [result, trades, counted, show],
  );
  // The order of the checks counts: overview panes are answered before isFilled is looked at, the
  // others stay empty until it is true, and what is left after the calendar check can only be a
  // chart.
  const pane = (id: PaneId) => {
    if (isOverviewPane(id)) {
      const Card = OVERVIEW_PANES[id];
      return <Card {...overview} />;
    }
    if (!isFilled) return null;
    if (isCalendarPane(id)) return calendars.panes[id];
    // Only the id is stored on expanding. The large chart is found by it in the list below, which
    // leaves out hidden boxes and panes that aren't charts, and runs row by row: a box at y 0, x 6
    // comes before one at y 4, x 0.
    return <ExpandableChart onExpand={() => setEnlarged(id)}>{chart(id)}</ExpandableChart>;
  };

  // In reading order.
  const charts = useMemo(
    () =>
      layout.grid
        .filter((box) => !box.hidden)
        .sort((a, b) => a.y - b.y || a.x - b.x)
        .flatMap(({ id }) => (isChartPane(id) ? [{ id, title: paneTitle(id, result), chart: chart(id) }] : [])),
    [layout.grid, result, chart],
  );

  // The grid keeps the unit its figures were computed in, while the calendar pop-up is wrapped in
  // the unit chosen by now; without the wrapper it would open in the old one. The enlarged chart
  // gives up its keys while the trades behind a figure lie over it.
  return (
    <>
      <PaneGrid
        name="Dashboard"
        panes={panes}
        boxes={layout.grid}
        onBoxesChange={(grid) => setLayout({ ...layout, grid })}
        arranging={arranging}
        customizing={customizing}
        onCustomizingChange={onCustomizingChange}
      >
        {pane}
      </PaneGrid>
      <EnlargedChart
        charts={charts}
        shown={enlarged}
        onShow={setEnlarged}
        isOutdated={props.isOutdated}
        keysActive={!props.isCovered}
      />
      <ResultUnitContext value={props.chosenUnit}>{calendars.popup}</ResultUnitContext>
    </>
  );
}
