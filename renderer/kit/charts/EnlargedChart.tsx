import { Fragment, type ReactNode } from 'react';
import { CalendarPopup } from '../dialogs/CalendarPopup';
import { ChartFrameContext } from './chartFrame';

/** A chart that can be opened large; `chart` draws a `ChartBox` with the same title. */
type EnlargeableChart = { id: string; title: string; chart: ReactNode };

type EnlargedChartProps = {
  /** In the order of their page. */
  charts: readonly EnlargeableChart[];
  /** The one shown large; none when it isn't among the charts. */
  shown: string | undefined;
  onShow: (id: string | undefined) => void;
  /** Whether the page is still at work on what the trader chose last. */
  isOutdated?: boolean;
  /** Off while a pop-up opened from the chart is on top. */
  keysActive?: boolean;
};

/** One of a page's charts over the whole page area, with a step to the next one on either side. */
export function EnlargedChart({ charts, shown, onShow, isOutdated, keysActive }: EnlargedChartProps) {
  const place = charts.findIndex(({ id }) => id === shown);
  const current = charts[place];
  if (!current) return null;
  const stepTo = (chart: EnlargeableChart | undefined) => chart && (() => onShow(chart.id));
  const close = () => onShow(undefined);
  return (
    <CalendarPopup
      label={current.title}
      unit="chart"
      onClose={close}
      onPrevious={stepTo(charts[place - 1])}
      onNext={stepTo(charts[place + 1])}
      keysActive={keysActive}
    >
      <ChartFrameContext value={{ large: true, isOutdated, onClose: close }}>
        <Fragment key={current.id}>{current.chart}</Fragment>
      </ChartFrameContext>
    </CalendarPopup>
  );
}
