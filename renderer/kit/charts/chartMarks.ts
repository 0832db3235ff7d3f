import type { MarkLineComponentOption } from 'echarts/components';
import type { ChartColors } from './chartColors';

/** A line that the series is held against. */
type ReferenceLine = {
  at: number;
  /** Muted unless given. */
  color?: string;
  /** Stands on the line at the right end, under it at the left, or before it, where the plot has to leave room. */
  label?: string;
  labelAt?: keyof typeof LABEL_PLACES;
  labelColor?: string;
  type?: 'dashed' | 'dotted' | 'solid';
  width?: number;
  opacity?: number;
};

const LABEL_PLACES = { right: 'insideEndTop', left: 'insideStartBottom', before: 'start' } as const;

/** For `markLine` of a series: level lines that the pointer passes through. */
export function referenceLines(colors: ChartColors, ...lines: ReferenceLine[]): MarkLineComponentOption {
  return {
    silent: true,
    symbol: 'none',
    animation: false,
    data: lines.map(({ at, color = colors.muted, label, labelAt = 'right', labelColor, type, width = 1, opacity }) => ({
      yAxis: at,
      lineStyle: { type: type ?? 'dashed', width, color, opacity: opacity ?? 1 },
      label: {
        show: label !== undefined,
        formatter: label ?? '',
        position: LABEL_PLACES[labelAt],
        color: labelColor ?? colors.muted,
        fontSize: 11,
      },
    })),
  };
}

/** The zero line under a running result. */
export const zeroLine: ReferenceLine = { at: 0, type: 'solid', opacity: 0.5 };
