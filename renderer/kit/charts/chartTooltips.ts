import type { ChartColors } from './chartColors';
import { baseOption } from './chartOptions';
import type { ChartOption } from './echarts';

/** What a pointer's labels say at each axis. */
type CrossLabels = { x: (value: number) => string; y: (value: number) => string };

type Item = { axisType?: string; axisValue?: unknown; dataIndex: number; seriesIndex?: number };
type Tooltip = ChartOption['tooltip'];

/**
 * A tooltip for all that stands at the place under the pointer: the value on the axis below, or the index on one with
 * labels. A cross, given by its labels, snaps to the points and labels both axes; a band shades the whole place.
 */
export function axisTooltip(
  colors: ChartColors,
  text: (place: number) => string,
  pointer?: CrossLabels | 'band',
): Tooltip {
  return {
    ...baseOption(colors).tooltip,
    trigger: 'axis',
    axisPointer: pointerOf(colors, pointer),
    formatter: (hovered: unknown) => {
      const place = placeOf(firstItem(hovered));
      return place === undefined ? '' : text(place);
    },
  };
}

/** A tooltip for the dot or bar under the pointer. */
export function itemTooltip(colors: ChartColors, text: (dataIndex: number, seriesIndex: number) => string): Tooltip {
  return {
    ...baseOption(colors).tooltip,
    trigger: 'item',
    formatter: (hovered: unknown) => {
      const item = firstItem(hovered);
      return item ? text(item.dataIndex, item.seriesIndex ?? 0) : '';
    },
  };
}

function pointerOf(colors: ChartColors, pointer: CrossLabels | 'band' | undefined) {
  if (pointer === 'band') return { type: 'shadow' as const, shadowStyle: { color: colors.muted, opacity: 0.12 } };
  return pointer ? crossPointer(colors, pointer) : { lineStyle: dashes(colors) };
}

const dashes = ({ muted }: ChartColors) => ({ type: 'dashed' as const, width: 1, color: muted });

function crossPointer(colors: ChartColors, labels: CrossLabels) {
  return {
    type: 'cross' as const,
    lineStyle: dashes(colors),
    crossStyle: dashes(colors),
    label: {
      backgroundColor: colors.surface,
      borderColor: colors.border,
      borderWidth: 1,
      color: colors.text,
      fontSize: 11,
      padding: [3, 5],
      shadowBlur: 0,
      formatter: ({ axisDimension, value }: { axisDimension: string; value: unknown }) =>
        axisDimension === 'x' ? labels.x(Number(value)) : labels.y(Number(value)),
    },
  };
}

function firstItem(hovered: unknown): Item | undefined {
  const item: unknown = Array.isArray(hovered) ? hovered[0] : hovered;
  return isItem(item) ? item : undefined;
}

function isItem(value: unknown): value is Item {
  return typeof value === 'object' && value !== null && 'dataIndex' in value && typeof value.dataIndex === 'number';
}

function placeOf(item: Item | undefined): number | undefined {
  return item?.axisType?.endsWith('category') ? item.dataIndex : item && Number(item.axisValue);
}
