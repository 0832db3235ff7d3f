import type { XAXisComponentOption, YAXisComponentOption } from 'echarts';
import type { ChartColors } from './chartColors';
import type { ChartOption } from './echarts';

export type AxisOption = XAXisComponentOption & YAXisComponentOption;

/** What every chart starts from; pages spread it first and override parts. */
export function baseOption(colors: ChartColors) {
  return {
    animationDuration: 400,
    textStyle: { fontFamily: colors.font },
    // The labels of the axes lie inside these margins.
    grid: { left: 8, right: 14, top: 14, bottom: 6, outerBoundsMode: 'same', outerBoundsContain: 'axisLabel' },
    tooltip: {
      backgroundColor: colors.surface,
      borderColor: colors.border,
      borderWidth: 1,
      borderRadius: 5,
      padding: [6, 10],
      confine: true,
      transitionDuration: 0.1,
      textStyle: { color: colors.text, fontFamily: colors.font, fontSize: 12 },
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
