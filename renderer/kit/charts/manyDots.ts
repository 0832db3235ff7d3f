import type { ScatterSeriesOption } from 'echarts/charts';
import type { ChartColors } from './chartColors';

type Dot = { x: number; y: number };

type ManyDots = {
  /** The first series of the chart, so that a pick and a tooltip name them 0 and 1. */
  series: (colors: ChartColors) => ScatterSeriesOption[];
  /** Which of the given dots the chart means; nothing for another series. */
  indexOf: (dataIndex: number, seriesIndex: number) => number | undefined;
};

/**
 * Dots for each trade, as many as there are. Gains and losses are a series each: the library draws and finds tens of
 * thousands at once only while all dots of a series look the same.
 */
export function manyDots(dots: readonly Dot[]): ManyDots {
  const gains: number[] = [];
  const losses: number[] = [];
  for (const [index, { y }] of dots.entries()) (y < 0 ? losses : gains).push(index);
  const data = [gains, losses].map((indexes) => indexes.map((index) => [dots[index]?.x ?? 0, dots[index]?.y ?? 0]));
  return {
    series: (colors) =>
      data.map((points, series) => ({
        type: 'scatter',
        large: true,
        largeThreshold: 400,
        // All at once: dots that come in bit by bit are gone while the chart moves.
        progressive: 0,
        symbolSize: 7,
        clip: true,
        data: points,
        itemStyle: { color: series === 0 ? colors.profit : colors.loss, opacity: 0.75 },
      })),
    indexOf: (dataIndex, seriesIndex) => [gains, losses][seriesIndex]?.[dataIndex],
  };
}
