import type { ComponentType } from 'react';
import type { StoredTrade } from '../../../shared/trades/trade';
import type { ShowTrades } from '../../trades/windows/useTradesWindow';
import type { ChartPaneId } from '../paneIds';
import { NotesPane } from '../tables/NotesPane';
import { TimeRangeTable } from '../tables/TimeRangeTable';
import { ValueRangeTable } from '../tables/ValueRangeTable';
import { DailyChart } from './DailyChart';
import { DistributionChart } from './DistributionChart';
import { DrawdownChart } from './DrawdownChart';
import { MaeChart, MfeChart } from './ExcursionChart';
import { HourWeekdayHeatmap } from './HourWeekdayHeatmap';
import { InstrumentList } from './InstrumentList';
import { MonteCarloChart } from './MonteCarloChart';
import { RollingChart } from './RollingChart';
import { TimeOfDayChart } from './TimeOfDayChart';
import { WeekdayChart } from './WeekdayChart';
import { WinRateChart } from './WinRateChart';

/** What every pane gets that can be opened large. It frames itself with `ChartBox`. */
export type ChartPaneProps = {
  title: string;
  /** All trades shown, in exit order. */
  trades: readonly StoredTrade[];
  /** Those that have a result in the page's unit, in exit order. */
  counted: readonly StoredTrade[];
  /** Opens the trades behind a click; takes every group of the pane, and the clicked one's place among them. */
  show: ShowTrades;
};

/** What draws each pane, large and small. Made with `memo`, it is drawn again only when its own inputs change. */
export const CHART_PANES: Readonly<Record<ChartPaneId, ComponentType<ChartPaneProps>>> = {
  daily: DailyChart,
  drawdown: DrawdownChart,
  rolling: RollingChart,
  winRate: WinRateChart,
  distribution: DistributionChart,
  hourWeekday: HourWeekdayHeatmap,
  weekday: WeekdayChart,
  timeOfDay: TimeOfDayChart,
  instrumentPnl: InstrumentList,
  mfe: MfeChart,
  mae: MaeChart,
  monteCarlo: MonteCarloChart,
  timeTable: TimeRangeTable,
  valueRanges: ValueRangeTable,
  notes: NotesPane,
};
