import { registerAction } from 'echarts/core';
import { countLabels } from './countLabels';
import type { Chart } from './echarts';
import type { PanZoomView } from './panZoomView';
import { isCounted, plotRect } from './plotGrid';

const ACTION = 'showView';

// An action changes the two axes alone; merging an option reads every value of the series again, at each frame.
registerAction({ type: ACTION, event: ACTION, update: 'update' }, (payload, model) => {
  const { x0, x1, y0, y1 }: PanZoomView = payload.view;
  const across = model.getComponent('xAxis', 0)?.option ?? {};
  Object.assign(across, { min: x0, max: x1, ...stepsOf(payload.xStep) });
  if (payload.isCounted && 'axisLabel' in across) Object.assign(across.axisLabel ?? {}, countLabels(x0, x1));
  Object.assign(model.getComponent('yAxis', 0)?.option ?? {}, { min: y0, max: y1 });
  // A duration of 0 isn't enough: each line would still be matched point by point with its last frame.
  model.eachSeries((series) => Object.assign(series.option, { animation: false }));
});

// The ends of a view are no round numbers: their lines and labels would read "$83,176.41" beside "$80,000".
const ROUND_ONLY = {
  axisLabel: { showMinLabel: false, showMaxLabel: false },
  splitLine: { showMinLine: false, showMaxLine: false },
};

/** Gives the first two axes their bounds, and the first its labels' step, without any animation. */
export function showView(chart: Chart, view: PanZoomView, xStep?: number): void {
  if (plotRect(chart)) {
    chart.dispatchAction({ type: ACTION, view, xStep, isCounted: isCounted(chart), animation: { duration: 0 } });
    return;
  }
  // The option was set a moment ago and isn't drawn yet: the bounds join it.
  chart.setOption(
    {
      animationDurationUpdate: 0,
      xAxis: [{ min: view.x0, max: view.x1, ...stepsOf(xStep) }],
      yAxis: [{ min: view.y0, max: view.y1 }],
    },
    { lazyUpdate: true },
  );
}

/** An exact interval would be counted from the edge of the view, not from 0. */
function stepsOf(step: number | undefined): { minInterval?: number; maxInterval?: number } {
  return step === undefined ? {} : { minInterval: step, maxInterval: step };
}

/** Labels only round values on the axes whose bounds move. */
export function labelRoundValues(chart: Chart): void {
  chart.setOption({ xAxis: [isCounted(chart) ? {} : ROUND_ONLY], yAxis: [ROUND_ONLY] }, { lazyUpdate: true });
}
