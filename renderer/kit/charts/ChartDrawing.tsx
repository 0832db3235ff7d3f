import { useEffect, useRef } from 'react';
import { useThemeKey } from '../display/DisplayProvider';
import { wantsLessMotion } from '../display/lessMotion';
import { chartColors } from './chartColors';
import type { ChartPick, EChartProps } from './EChart';
import styles from './EChart.module.css';
import { type Chart, createChart } from './echarts';
import { installPanZoom, type PanZoom } from './panZoom';
import { isInPlot } from './plotGrid';
import { axesOf, snapCross } from './snapCross';
import { type ViewGate, whenInView } from './whenInView';

/** A press that moved further than this, in pixels, was a drag and picks nothing. */
const CLICK_REACH = 4;

/** The chart on its canvas. */
export function ChartDrawing(props: EChartProps) {
  const { build, label, panZoomData } = props;
  const themeKey = useThemeKey();
  const box = useRef<HTMLDivElement>(null);
  const latest = useRef(props);
  const drawn = useRef<{ chart: Chart; view: ViewGate; panZoom?: PanZoom } | null>(null);
  const shownKey = useRef<string | undefined>(undefined);

  useEffect(() => {
    latest.current = props;
  });

  useEffect(() => {
    const element = box.current;
    if (!element) return;
    const chart = createChart(element);
    const stopSizing = followSize(chart, element);
    snapCross(chart);
    const movable = latest.current.panZoomData !== undefined;
    reportPicks(chart, latest, movable);
    const panZoom = movable ? installPanZoom(chart, element, () => latest.current.panZoomData) : undefined;
    const view = whenInView(element);
    drawn.current = { chart, view, panZoom };
    return () => {
      view.dispose();
      panZoom?.dispose();
      stopSizing();
      chart.dispose();
      drawn.current = null;
      shownKey.current = undefined;
    };
  }, []);

  // After the page carries its new look: marking it is done before painting, this effect runs later.
  useEffect(() => {
    const colors = chartColors(themeKey);
    const draw = () => {
      if (!drawn.current) return;
      const { chart, panZoom } = drawn.current;
      const key = panZoomData?.key;
      if (panZoomData?.ownView && shownKey.current !== undefined && shownKey.current !== key) chart.clear();
      shownKey.current = key;
      // Drawn with the next frame, so that the bounds of a chart that moves join its first drawing.
      const still = wantsLessMotion() && { animation: false };
      chart.setOption({ ...build(colors), ...still }, { notMerge: true, lazyUpdate: true });
      panZoom?.refresh();
    };
    return whenReady(colors.font, () => drawn.current?.view.pass(draw));
  }, [build, themeKey, panZoomData]);

  return <div ref={box} role="img" aria-label={label} className={styles.chart} />;
}

/** Draws at once, or as soon as the font is there: a canvas keeps the stand-in that it was drawn with. */
function whenReady(font: string, draw: () => void): () => void {
  const sample = `11px ${font}`;
  let wanted = true;
  if (document.fonts.check(sample)) draw();
  else void document.fonts.load(sample).finally(() => wanted && draw());
  return () => {
    wanted = false;
  };
}

/** Resizes the chart with its box, once a frame. */
function followSize(chart: Chart, box: HTMLElement): () => void {
  let frame = 0;
  const observer = new ResizeObserver(() => {
    cancelAnimationFrame(frame);
    frame = requestAnimationFrame(() => {
      // The first report tells the size that the chart has; a resize would break off its entry.
      if (chart.getWidth() !== box.clientWidth || chart.getHeight() !== box.clientHeight) chart.resize();
    });
  });
  observer.observe(box);
  // A restart of the graphics, as after a new driver, has emptied the canvases.
  const drawAnew = () => chart.resize();
  box.addEventListener('contextrestored', drawAnew, true);
  return () => {
    cancelAnimationFrame(frame);
    observer.disconnect();
    box.removeEventListener('contextrestored', drawAnew, true);
  };
}

type Point = { offsetX: number; offsetY: number };

function reportPicks(chart: Chart, latest: { current: EChartProps }, movable: boolean): void {
  const surface = chart.getZr();
  let press: Point | undefined;
  const wasDragged = (point: Point) =>
    press !== undefined && Math.hypot(point.offsetX - press.offsetX, point.offsetY - press.offsetY) > CLICK_REACH;
  const isOnPlot = ({ offsetX, offsetY }: Point) => isInPlot(chart, offsetX, offsetY);
  const pick = (found: ChartPick) => {
    chart.dispatchAction({ type: 'hideTip' });
    latest.current.onPick?.(found);
  };

  // A long line is drawn with some of its points only: a click means the one that the tooltip tells of.
  let pointedAt: number | undefined;
  chart.on('updateAxisPointer', (event) => {
    pointedAt = axesOf(event).find(({ axisDim }) => axisDim === 'x')?.value;
  });

  surface.on('mousedown', ({ offsetX, offsetY }) => {
    press = { offsetX, offsetY };
  });

  chart.on('click', (item) => {
    // A mark counts its own data, not the series'.
    if (latest.current.byColumn || item.componentType !== 'series') return;
    const point = item.event;
    if (point && wasDragged(point)) return;
    pick({ dataIndex: item.dataIndex, seriesIndex: item.seriesIndex ?? 0 });
  });

  surface.on('click', (event) => {
    const { byColumn, onPick } = latest.current;
    if (!byColumn || !onPick || wasDragged(event) || !isOnPlot(event)) return;
    const [x, y] = chart.convertFromPixel({ seriesIndex: 0 }, [event.offsetX, event.offsetY]);
    if (x === undefined || !Number.isFinite(x)) return;
    pick({ dataIndex: Math.round(pointedAt ?? x), seriesIndex: 0, y });
  });

  surface.on('mousemove', (event) => {
    const { byColumn, onPick } = latest.current;
    if (byColumn && onPick && !movable) surface.setCursorStyle(isOnPlot(event) ? 'pointer' : 'default');
  });
}
