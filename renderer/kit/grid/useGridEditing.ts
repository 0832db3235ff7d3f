/*
 * Joins the kit's moves and resizes with the dragging of top handles, which goes past the kit.
 * Either way fitting is paused at the start, and the final layout goes to `onChange` before
 * fitting resumes. The handlers are made once and read the current props through a ref. During a
 * resize the kit works out the layout, while the box is drawn again here to follow the pointer.
 */
import { type PointerEvent, useMemo, useRef, useState } from 'react';
import type { EventCallback, LayoutItem, ResizeHandleAxis } from 'react-grid-layout';
import { defaultConstraints } from 'react-grid-layout/core';
import { boxElement, drawBox, leaveToKit } from './drawnBoxes';
import { createGestures } from './gestures';
import { columnStep } from './layoutItems';
import { resizedPlace } from './resizeDrawing';
import { snapUnits } from './snapping';
import { followTopBorder, pointIn, type TopHandle } from './topBorderGesture';

type GridEditing = {
  grid: HTMLElement | null;
  gridWidth: number;
  /** The boxes as the screen shows them. */
  layout: readonly LayoutItem[];
  /** Stops and goes on with fitting boxes to their content. */
  setPaused: (paused: boolean) => void;
  onChange: (layout: readonly LayoutItem[]) => void;
};

type Resize = { start: LayoutItem; handle: ResizeHandleAxis; from: { x: number; y: number } };

/** Moving, resizing and shared borders on top of the layout kit: what the kit is given, and what the top handles do. */
export function useGridEditing(editing: GridEditing) {
  // The kit keeps hold of old handlers.
  const latest = useRef(editing);
  // Set while rendering, so that handlers made long ago still find the current grid, width and
  // callbacks.
  latest.current = editing;
  const [gestures] = useState(createGestures);
  const across = snapUnits(columnStep(editing.gridWidth));
  // The layout is passed as a function and read when needed, so a changed layout doesn't make new
  // constraints.
  const constraints = useMemo(
    () => [gestures.snapToNeighbours(() => latest.current.layout, across), ...defaultConstraints],
    [gestures, across],
  );

  const kitEvents = useMemo(() => {
    // Shared by the three handlers below. It stays null for a move, and for a resize without a
    // known handle or mouse event, and then `draw` draws nothing.
    let resize: Resize | null = null;

    const begin =
      (kind: 'move' | 'resize'): EventCallback =>
      (layout, _old, item, _landing, event, element) => {
        const { grid, setPaused } = latest.current;
        if (!item) return;
        setPaused(true);
        gestures.begin(kind, layout, item.i);
        const handle = element?.dataset.handle;
        if (kind === 'resize' && grid && isResizeHandle(handle) && event instanceof MouseEvent) {
          // The item is copied so that the start stays as it was, even if the kit goes on to
          // change its own object.
          resize = { start: { ...item }, handle, from: pointIn(grid, event) };
        }
      };
    const end: EventCallback = (layout, _old, item) => {
      const { grid, setPaused, onChange } = latest.current;
      gestures.end();
      resize = null;
      onChange(layout);
      if (grid && item) leaveToKit(boxElement(grid, item.i));
      // Fitting resumes last, when the new layout has been handed over and the box left to the
      // kit.
      setPaused(false);
    };
    const draw: EventCallback = (_layout, _old, item, _landing, event) => {
      gestures.step();
      const { grid, gridWidth } = latest.current;
      if (!resize || !grid || !item || !(event instanceof MouseEvent)) return;
      const to = pointIn(grid, event);
      // The whole way since the start, not since the last event, to match `resize.start`.
      const dragged = { x: to.x - resize.from.x, y: to.y - resize.from.y };
      drawBox(boxElement(grid, item.i), resizedPlace(item, resize.start, resize.handle, dragged, gridWidth));
    };
    return {
      onDragStart: begin('move'),
      onDragStop: end,
      onResizeStart: begin('resize'),
      onResize: draw,
      onResizeStop: end,
    };
  }, [gestures]);

  function startTopBorder(event: PointerEvent<HTMLElement>, id: string, handle: TopHandle): void {
    const { grid, gridWidth, layout, setPaused, onChange } = latest.current;
    if (event.button !== 0 || !grid) return;
    // Cancelling the pointerdown also keeps back the mousedown that would follow, and stopping it
    // keeps the press from handlers further out, so the box isn't moved as well.
    event.preventDefault();
    event.stopPropagation();
    setPaused(true);
    followTopBorder(event.nativeEvent, event.currentTarget, {
      grid,
      layout,
      id,
      handle,
      gridWidth,
      onEnd(reached) {
        onChange(reached);
        setPaused(false);
      },
    });
  }

  return { kitProps: { ...kitEvents, constraints, compactor: gestures.compactor }, startTopBorder };
}

/**
 * The top handles are missing because `startTopBorder` serves them.
 */
const RESIZE_HANDLES: readonly ResizeHandleAxis[] = ['s', 'e', 'w', 'se', 'sw'];

function isResizeHandle(value: string | undefined): value is ResizeHandleAxis {
  return RESIZE_HANDLES.some((handle) => handle === value);
}
