import { init, use } from 'echarts/core';
import { SVGRenderer } from 'echarts/renderers';
import type { ChartOption } from './echarts';
import './echarts';

use([SVGRenderer]);

/** A still chart as SVG text, for pages that are printed; it needs no window. */
export function svgChart(option: ChartOption, width: number, height: number): string {
  const chart = init(null, null, { renderer: 'svg', ssr: true, width, height });
  try {
    chart.setOption({ animation: false, textStyle: { fontFamily: 'Arial, Helvetica, sans-serif' }, ...option });
    return chart.renderToSVGString().replace(POINTER_PARTS, '');
  } finally {
    // A chart left open keeps its process alive.
    chart.dispose();
  }
}

/** What the library adds for a pointer: a third of the text, and styles that slow the printing of many charts down. */
const POINTER_PARTS = /<style[\s\S]*?<\/style>| (?:class|pointer-events|ecmeta_\w+)="[^"]*"/g;
