/*
 * Turns mouse events over a chart into new axis bounds. An event is first placed in the plot or on
 * one of its axes, then a wanted view is worked out from the data that `read` gives at that
 * moment, and `go` either draws it at once or eases towards it frame by frame. The handlers share
 * `view`, which is what is drawn, and `target`, where it is heading. As long as `fitsY` holds, the
 * values' bounds follow from the visible part of the data. The owner calls `refresh` after setting
 * an option and `dispose` at the end.
 */
import type { Chart } from './echarts';
import { clampX, fitY, fullView, fullX, type PanZoomData, type PanZoomView } from './panZoomView';
import { type PlotRect, plotRect, yAxisSide } from './plotGrid';
import { labelRoundValues, showView } from './showView';

const WHEEL_STEP = 1.12;
/**
 * Limits one wheel event to a factor of about 1.57, however large its delta is.
 */
const MOST_WHEEL_STEPS = 4;
/** Share of the remaining way covered per frame. */
const EASE = 0.35;
/**
 * A share of the target's width, so that easing ends equally well in a narrow and in a wide view.
 */
const EASED_ENOUGH = 0.001;
/** How far the pointer travels before a press becomes a drag, in pixels. */
const DRAG_THRESHOLD = 4;
/**
 * An exponent per pixel: 100 pixels change the span by exp(0.6), about 1.82 times, and the same
 * way back undoes it exactly.
 */
const STRETCH_PER_PIXEL = 0.006;

const CURSORS = { plot: 'crosshair', x: 'ew-resize', y: 'ns-resize' } as const;

type Area = keyof typeof CURSORS;
type Spot = { area: Area; x: number; y: number; rect: PlotRect };
type Drag = { area: Area; x: number; y: number; start: PanZoomView; moved: boolean };

export type PanZoom = {
  /** Keeps the trader's view over a rebuilt option, or starts a new series from its full view. */
  refresh(): void;
  dispose(): void;
};

/** Lets a chart move and zoom under the mouse. It changes the bounds of the first two axes and the cursor only. */
export function installPanZoom(chart: Chart, box: HTMLElement, read: () => PanZoomData | undefined): PanZoom {
  // Unset until the first `refresh`, which therefore counts as a new series.
  let seen: { key: string; count: number } | undefined;
  // Turned off once the values' axis is stretched by hand; a reset, a double click on that axis or
  // a new series turns it on again.
  let fitsY = true;
  let view: PanZoomView = { x0: 0, x1: 1, y0: 0, y1: 1 };
  let target = view;
  // Zero means that no frame is pending, which is also how the wheel tells whether easing is under
  // way.
  let frame = 0;
  let drag: Drag | undefined;
  let unlocked = false;

  // While locked, the wheel is left to the page. A drag unlocks the chart, and a press outside its
  // box locks it again.
  const isLocked = () => read()?.dragToUnlock === true && !unlocked;

  function draw(next: PanZoomView): void {
    view = next;
    showView(chart, next, read()?.xStep?.(next.x1 - next.x0));
  }

  // Replaces the values' bounds by those that fit the visible part; if there are none to fit, the
  // drawn ones stay.
  function fitted(data: PanZoomData, next: PanZoomView): PanZoomView {
    if (!fitsY) return next;
    const [y0, y1] = fitY(data, next.x0, next.x1) ?? [view.y0, view.y1];
    return { ...next, y0, y1 };
  }

  function stop(): void {
    cancelAnimationFrame(frame);
    frame = 0;
  }

  // During easing only `target` changes, so that no second loop starts. A direct move cancels the
  // pending frame first, or it would go on drawing after it.
  function go(data: PanZoomData, next: PanZoomView, eased = false): void {
    target = fitted(data, next);
    if (eased) {
      if (frame === 0) frame = requestAnimationFrame(ease);
      return;
    }
    stop();
    draw(target);
  }

  function ease(): void {
    const near = EASED_ENOUGH * (target.x1 - target.x0 || 1);
    if (Math.abs(target.x0 - view.x0) <= near && Math.abs(target.x1 - view.x1) <= near) {
      frame = 0;
      draw(target);
      return;
    }
    // Each frame covers 0.35 of what remains: from 0 towards 100 it goes to 35, then to 57.75. It
    // would never quite arrive, hence the jump at the end.
    const part = (from: number, to: number) => from + EASE * (to - from);
    draw({
      x0: part(view.x0, target.x0),
      x1: part(view.x1, target.x1),
      y0: part(view.y0, target.y0),
      y1: part(view.y1, target.y1),
    });
    frame = requestAnimationFrame(ease);
  }

  function reset(data: PanZoomData): void {
    fitsY = true;
    const [x0, x1] = fullX(data);
    go(data, { ...view, x0, x1 });
  }

  // Finds the area under the pointer, in pixels of the box. The corner where both axes meet
  // belongs to neither.
  function spotOf(event: MouseEvent): Spot | undefined {
    const rect = plotRect(chart);
    if (!rect) return undefined;
    const edges = box.getBoundingClientRect();
    const [x, y] = [event.clientX - edges.left, event.clientY - edges.top];
    const [right, bottom] = [rect.x + rect.width, rect.y + rect.height];
    const isAcross = x >= rect.x && x <= right;
    const isBeside = y >= rect.y && y <= bottom;
    if (isAcross && isBeside) return { area: 'plot', x, y, rect };
    if (isAcross && y > bottom) return { area: 'x', x, y, rect };
    if (isBeside && (yAxisSide(chart) === 'right' ? x > right : x < rect.x)) return { area: 'y', x, y, rect };
    return undefined;
  }

  function onWheel(event: WheelEvent): void {
    const data = read();
    const spot = spotOf(event);
    if (!data || !spot || isLocked()) return;
    event.preventDefault();
    // A delta of 100 is one step and widens the span by 12%; a negative one narrows it.
    const steps = Math.min(Math.max(event.deltaY / 100, -MOST_WHEEL_STEPS), MOST_WHEEL_STEPS);
    const factor = WHEEL_STEP ** steps;
    // Quick steps add up: each starts from where the last one leads.
    const base = frame === 0 ? view : target;

    if (spot.area === 'y') {
      // Has to come before `go`, which would otherwise fit the values again and drop the zoom.
      fitsY = false;
      // Pixels count downwards but values upwards, so the top of the plot is share 1.
      const share = 1 - (spot.y - spot.rect.y) / spot.rect.height;
      const [y0, y1] = zoomAround(base.y0, base.y1, share, factor);
      go(data, { ...base, y0, y1 }, true);
      return;
    }
    const share = Math.min(1, Math.max(0, (spot.x - spot.rect.x) / spot.rect.width));
    const [x0, x1] = clampX(data, ...zoomAround(base.x0, base.x1, share, factor));
    go(data, { ...base, x0, x1 }, true);
  }

  function onPress(event: PointerEvent): void {
    // A finger scrolls the page.
    if (event.button !== 0 || event.pointerType === 'touch') return;
    const spot = spotOf(event);
    if (!spot) return;
    // Moves are measured from the view at the press, not from the previous move, so rounding and
    // clamping don't add up. Listening on the window keeps the drag alive outside the box.
    drag = { area: spot.area, x: event.clientX, y: event.clientY, start: view, moved: false };
    window.addEventListener('pointermove', onMove);
    window.addEventListener('pointerup', onRelease);
    window.addEventListener('pointercancel', onRelease);
  }

  function onMove(event: PointerEvent): void {
    const data = read();
    const rect = plotRect(chart);
    if (!drag || !data || !rect) return;
    const [dx, dy] = [event.clientX - drag.x, event.clientY - drag.y];
    // A shorter way remains a click and leaves the view alone; once past the threshold, coming
    // back near the start still counts as dragging.
    if (!drag.moved && Math.hypot(dx, dy) < DRAG_THRESHOLD) return;
    drag.moved = true;
    unlocked = true;

    const { area, start } = drag;
    if (area === 'plot') {
      chart.getZr().setCursorStyle('grabbing');
      // The view moves against the pointer, so the drawing follows it: 100 pixels to the right in
      // a plot 500 wide, showing 50 places, shift the bounds by -10.
      const right = (-dx / rect.width) * (start.x1 - start.x0);
      const up = fitsY ? 0 : (dy / rect.height) * (start.y1 - start.y0);
      const [x0, x1] = clampX(data, start.x0 + right, start.x1 + right);
      go(data, { x0, x1, y0: start.y0 + up, y1: start.y1 + up });
    } else if (area === 'y') {
      fitsY = false;
      // Stretches around the middle; dragging down widens the range and flattens the chart.
      const [y0, y1] = zoomAround(start.y0, start.y1, 0.5, Math.exp(STRETCH_PER_PIXEL * dy));
      go(data, { ...start, y0, y1 });
    } else {
      // The right end stays in place, so the latest points remain in sight unless the clamp moves
      // them.
      const [x0, x1] = clampX(data, ...zoomAround(start.x0, start.x1, 1, Math.exp(STRETCH_PER_PIXEL * dx)));
      go(data, { ...start, x0, x1 });
    }
  }

  function onRelease(): void {
    stopFollowing();
    drag = undefined;
    chart.getZr().setCursorStyle('crosshair');
  }

  function stopFollowing(): void {
    window.removeEventListener('pointermove', onMove);
    window.removeEventListener('pointerup', onRelease);
    window.removeEventListener('pointercancel', onRelease);
  }

  function onDoubleClick(event: MouseEvent): void {
    const data = read();
    const area = spotOf(event)?.area;
    if (!data) return;
    if (area === 'x') reset(data);
    if (area === 'y') {
      // Fits the values again but keeps the stretch of the x axis, unlike a double click on that
      // one.
      fitsY = true;
      go(data, view);
    }
  }

  function onContextMenu(event: MouseEvent): void {
    const data = read();
    if (!data || !spotOf(event)) return;
    event.preventDefault();
    reset(data);
  }

  function onHover(event: MouseEvent): void {
    // Keeps the grabbing cursor when a drag passes over an axis.
    if (drag?.moved) return;
    const area = spotOf(event)?.area;
    chart.getZr().setCursorStyle(area ? CURSORS[area] : 'default');
  }

  function onPressAnywhere(event: PointerEvent): void {
    if (!(event.target instanceof Node && box.contains(event.target))) unlocked = false;
  }

  // Without `passive: false` the browser may ignore `preventDefault`, and the page would scroll
  // along with the zoom.
  box.addEventListener('wheel', onWheel, { passive: false });
  box.addEventListener('pointerdown', onPress);
  box.addEventListener('dblclick', onDoubleClick);
  box.addEventListener('contextmenu', onContextMenu);
  box.addEventListener('mousemove', onHover);
  // Listens in the capture phase, so a press is noticed even if an element stops it from bubbling.
  document.addEventListener('pointerdown', onPressAnywhere, true);

  return {
    refresh() {
      const data = read();
      if (!data) return;
      // A changed number of values counts as a new series too, even under the same key.
      const isNew = seen?.key !== data.key || seen.count !== data.values.length;
      seen = { key: data.key, count: data.values.length };
      labelRoundValues(chart);
      if (!isNew) {
        // Both are fitted to the new data, so easing that is under way carries on towards its
        // target.
        target = fitted(data, target);
        draw(fitted(data, view));
      } else if (data.ownView) {
        // Here the view is only noted and not drawn; later moves start from it.
        stop();
        fitsY = true;
        view = fullView(data);
        target = view;
      } else {
        reset(data);
      }
    },
    dispose() {
      stop();
      stopFollowing();
      box.removeEventListener('wheel', onWheel);
      box.removeEventListener('pointerdown', onPress);
      box.removeEventListener('dblclick', onDoubleClick);
      box.removeEventListener('contextmenu', onContextMenu);
      box.removeEventListener('mousemove', onHover);
      document.removeEventListener('pointerdown', onPressAnywhere, true);
    },
  };
}

/** Changes a range's span by a factor; the point at `share` of it stays where it is. */
function zoomAround(low: number, high: number, share: number, factor: number): [number, number] {
  // Doubling 0 to 100 around share 0.25 holds 25 in place and gives -25 to 175. The result may
  // leave the data, so callers clamp it for the x axis.
  const focus = low + share * (high - low);
  const span = (high - low) * factor;
  return [focus - share * span, focus + (1 - share) * span];
}
