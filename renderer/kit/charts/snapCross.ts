import type { Chart } from './echarts';

type AxisInfo = { axisDim: string; axisIndex: number; value: number };
type SeriesData = {
  mapDimension(axis: 'x' | 'y'): string | undefined;
  get(dimension: string, index: number): unknown;
};
type Series = {
  getData(): SeriesData;
  indicesOfNearest(axis: 'x', dimension: string, value: number, reach: number): number[];
};
type Model = { eachSeriesByType(type: 'line', visit: (series: Series) => void): void };

/** The library's cross snaps to the places of points only; its level line is led to the value of the nearest point too. */
export function snapCross(chart: Chart): void {
  let snapping = false;
  chart.on('updateAxisPointer', (event) => {
    const axes = axesOf(event);
    const place = axes.find(({ axisDim }) => axisDim === 'x');
    const level = axes.find(({ axisDim }) => axisDim === 'y');
    if (snapping || !place || !level) return;
    const value = nearestValue(chart, place.value, level.value);
    if (value === undefined) return;
    const [x, y] = chart.convertToPixel({ xAxisIndex: 0, yAxisIndex: 0 }, [place.value, level.value]);
    snapping = true;
    chart.dispatchAction({ type: 'updateAxisPointer', x, y, axesInfo: [place, { ...level, value }] });
    snapping = false;
  });
}

function nearestValue(chart: Chart, place: number, level: number): number | undefined {
  let nearest: number | undefined;
  // biome-ignore lint/complexity/useLiteralKeys: the library hands out the points of a place nowhere else
  const model: Model | undefined = chart['getModel']();
  model?.eachSeriesByType('line', (series) => {
    const data = series.getData();
    const [x, y] = [data.mapDimension('x'), data.mapDimension('y')];
    if (!x || !y) return;
    for (const index of series.indicesOfNearest('x', x, place, 0.5)) {
      const value = Number(data.get(y, index));
      if (Number.isNaN(value)) continue;
      if (nearest === undefined || Math.abs(value - level) < Math.abs(nearest - level)) nearest = value;
    }
  });
  return nearest;
}

/** The places that a pointer event of the library tells of. */
export function axesOf(event: unknown): AxisInfo[] {
  const known = typeof event === 'object' && event !== null && 'axesInfo' in event ? event.axesInfo : [];
  return Array.isArray(known) ? known : [];
}
