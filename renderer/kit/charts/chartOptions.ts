import type { XAXisComponentOption, YAXisComponentOption } from 'echarts';
import { formatNumber } from '../../../shared/values/format';
import type { ChartColors } from './chartColors';
import { countLabels } from './countLabels';
import type { ChartOption } from './echarts';

export type AxisOption = XAXisComponentOption & YAXisComponentOption;

/** What every chart starts from; pages spread it first and override parts. */
export function baseOption(colors: ChartColors) {
  return {
    animationDuration: 400,
    textStyle: { fontFamily: colors.font },
    // The labels of the axes lie inside these margins.
    grid: { left: 8, right: 14, top: 14, bottom: 6, outerBoundsMode: 'same', outerBoundsContain: 'axisLabel' },
    // On a layer of its own: following the pointer doesn't paint the series again.
    axisPointer: { zlevel: 1 },
    tooltip: {
      backgroundColor: colors.surface,
      borderColor: colors.border,
      borderWidth: 1,
      borderRadius: 5,
      padding: [6, 10],
      confine: true,
      transitionDuration: 0.1,
      textStyle: { color: colors.text, fontFamily: colors.font, fontSize: 12, lineHeight: 17 },
      extraCssText: 'box-shadow: var(--shadow);',
    },
  } satisfies ChartOption;
}

/** An axis in the common style; `extra` overrides it, its label settings one by one. */
export function axis(colors: ChartColors, extra: AxisOption = {}): AxisOption {
  const style = {
    axisLine: { lineStyle: { color: colors.border } },
    axisTick: { show: false },
    splitLine: { lineStyle: { type: [3, 4], color: colors.border, opacity: 0.75 } },
  };
  const axisLabel = { color: colors.muted, fontSize: 11, hideOverlap: true, ...extra.axisLabel };
  return Object.assign(style, extra, { axisLabel });
}

/** Amounts, at the right, with few enough lines to be read at a glance. */
export function valueAxis(colors: ChartColors, format: (value: number) => string, extra: AxisOption = {}): AxisOption {
  const axisLabel = { formatter: format, ...extra.axisLabel };
  return axis(
    colors,
    Object.assign({ type: 'value', position: 'right', splitNumber: 3, axisLine: { show: false } }, extra, {
      axisLabel,
    }),
  );
}

/** One place per label, without lines. */
export function labelAxis(colors: ChartColors, labels: readonly string[], extra: AxisOption = {}): AxisOption {
  return axis(colors, Object.assign({ type: 'category', data: [...labels], splitLine: { show: false } }, extra));
}

/**
 * Points at places from 0, without lines, for a chart that may move and zoom: labels stand at whole places only.
 * Without names the points are counted, with labels at round numbers. `extra` takes the bounds of its view.
 */
export function pointAxis(
  colors: ChartColors,
  count: number,
  name?: (place: number) => string,
  extra: AxisOption = {},
): AxisOption {
  const last = Math.max(1, count - 1);
  const nameOf = name ?? ((place) => formatNumber(place + 1));
  const formatter = (value: number) => (Number.isInteger(value) && value >= 0 && value < count ? nameOf(value) : '');
  // The last name ends with the plot, clear of the lowest amount beside it.
  const places = name ? { alignMaxLabel: 'right' as const } : countLabels(0, last);
  const axisLabel = { formatter, ...places, ...extra.axisLabel };
  const points = { type: 'value', min: 0, max: last, minInterval: 1, splitLine: { show: false } };
  return axis(colors, Object.assign(points, extra, { axisLabel }));
}

/** For `axisLabel` of an axis that is zoomed: it ends at odd values, which go without a label. */
export function edgeLabels(large: boolean): { showMinLabel?: false; showMaxLabel?: false } {
  return large ? { showMinLabel: false, showMaxLabel: false } : {};
}
