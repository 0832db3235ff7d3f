/*
 * Draws the panes of a page on react-grid-layout and turns each rearrangement into a new list of
 * boxes for the owner, which holds the stored ones. On the way in, the boxes are filtered to those
 * on view, turned into items with the panes, needs and width, and pushed apart into the layout
 * that is drawn. On the way out, useGridEditing and the arrow keys hand a next layout to change,
 * which compares it with the drawn one. Hiding and aligning skip that step and write boxes
 * directly.
 */
import { type ReactNode, type Ref, useCallback, useMemo, useState } from 'react';
import { GridLayout, type LayoutItem, type ResizeHandleAxis, useContainerWidth } from 'react-grid-layout';
import { absoluteStrategy } from 'react-grid-layout/core';
import { LinkButton } from '../buttons/LinkButton';
import { classNames } from '../styles/classNames';
import { BoxControls } from './BoxControls';
import type { GridBox } from './gridBox';
import type { GridPane } from './gridPane';
import { type Arrow, movedByKey, resizedByKey } from './keyMoves';
import { LayoutBar } from './LayoutBar';
import { areMeasured, GRID, layoutItems, pushedApart } from './layoutItems';
import styles from './PaneGrid.module.css';
import { alignedBoxes, changedBoxes, isSamePlace } from './storedBoxes';
import { canMoveTopBorder } from './topBorder';
import { TOP_HANDLES } from './topBorderGesture';
import { useAlignOnce } from './useAlignOnce';
import type { Arranging } from './useArrangedLayout';
import { useBoxFit } from './useBoxFit';
import { useGridEditing } from './useGridEditing';

type PaneGridProps<Id extends string> = {
  /** The page's name, as the layout bar writes it. */
  name: string;
  /** A constant of the page. */
  panes: Readonly<Record<Id, GridPane>>;
  /** The stored boxes, in their stored order. */
  boxes: readonly GridBox<Id>[];
  onBoxesChange: (boxes: GridBox<Id>[]) => void;
  arranging: Arranging;
  customizing: boolean;
  onCustomizingChange: (customizing: boolean) => void;
  /** Draws one pane as a single element, which fills its box. */
  children: (id: Id) => ReactNode;
};

/** The boxes of a page on the grid that the trader can rearrange. */
export function PaneGrid<Id extends string>({
  name,
  panes,
  boxes,
  onBoxesChange,
  arranging,
  customizing,
  onCustomizingChange,
  children,
}: PaneGridProps<Id>) {
  // The grid is held back until mounted is true, but the outer div is drawn from the start,
  // because its width is what gets measured.
  const { width, mounted, containerRef } = useContainerWidth({ measureBeforeMount: true });
  // State and not a plain ref: the grid element appears only after the width is known, and the
  // hooks that take it need another drawing to receive it.
  const [grid, setGrid] = useState<HTMLElement | null>(null);
  const { needs, setPaused } = useBoxFit(grid, panes);

  // Hidden boxes come back while customizing, or there would be no toggle to show them again. Of
  // three boxes with one hidden, two are drawn normally and three while customizing.
  const shown = useMemo(() => boxes.filter((box) => customizing || !box.hidden), [boxes, customizing]);
  const items = useMemo(() => layoutItems(shown, panes, needs, width), [shown, panes, needs, width]);
  // Kept apart from the items, since aligning starts from the boxes as they were before being
  // pushed apart.
  const layout = useMemo(() => pushedApart(items), [items]);

  const change = (next: readonly LayoutItem[]): void => {
    // A gesture that ends where it began reports nothing, so the owner gets no needless new list.
    if (!isSamePlace(layout, next)) onBoxesChange(changedBoxes(boxes, layout, next));
  };
  const { kitProps, startTopBorder } = useGridEditing({ grid, gridWidth: width, layout, setPaused, onChange: change });

  const align = useCallback(() => onBoxesChange(alignedBoxes(boxes, items)), [boxes, items, onBoxesChange]);
  // The request counts as 0 until the grid is mounted, has a width and holds a box. With an
  // alignRequest of 2 and a width of 0 the hook is given 0, and 2 once the width arrives.
  useAlignOnce({
    request: mounted && width > 0 && items.length > 0 ? arranging.alignRequest : 0,
    ready: areMeasured(items, panes, needs, width),
    onAlign: align,
  });

  // No drag starts on what carries data-holds-box, such as the pane toggle and the top handles;
  // the grip lacks it and so can be dragged.
  const dragConfig = useMemo(
    () => ({ enabled: customizing, cancel: '[data-holds-box]', threshold: 3, enableUserSelectHack: false }),
    [customizing],
  );
  const resizeConfig = useMemo(
    () => ({ enabled: customizing, handleComponent: resizeHandle, enableUserSelectHack: false }),
    [customizing],
  );
  // A pane is drawn again when its page is, not when the grid moves it.
  const contents = useMemo(() => new Map(shown.map(({ id }) => [id, children(id)])), [shown, children]);

  function setHidden(id: Id, hidden: boolean): void {
    // The box stays in the list with its place and only its flag changes, so it can be shown again
    // where it was.
    onBoxesChange(boxes.map((box) => (box.id === id ? { ...box, hidden } : box)));
  }
  function pressArrow(id: Id, arrow: Arrow, resizes: boolean): void {
    // Starts from the drawn layout and not the stored boxes, so a key moves a box from where it is
    // seen. Without a resulting layout the press changes nothing.
    const next = (resizes ? resizedByKey : movedByKey)(layout, id, arrow);
    if (next) change(next);
  }

  return (
    <div ref={containerRef} className={classNames(styles.grid, customizing && styles.customizing)}>
      {shown.length === 0 && (
        <p className="muted">
          Everything on the {name} is hidden.{' '}
          <LinkButton onClick={() => onCustomizingChange(true)}>Customize the {name}</LinkButton>
        </p>
      )}
      {mounted && (
        <GridLayout
          innerRef={setGrid}
          width={width}
          layout={layout}
          gridConfig={GRID}
          positionStrategy={absoluteStrategy}
          dragConfig={dragConfig}
          resizeConfig={resizeConfig}
          {...kitProps}
        >
          {shown.map(({ id, hidden }) => (
            <div
              key={id}
              {...panes[id].marks}
              data-grid-id={id}
              className={classNames(styles.box, hidden && styles.hidden)}
            >
              <div className={styles.body} data-box-body="">
                {contents.get(id)}
              </div>
              {customizing &&
                canMoveTopBorder(layout, id) &&
                TOP_HANDLES.map((handle) => (
                  <span
                    key={handle}
                    title="Drag to move the border with the box above"
                    className={classNames(styles.handle, styles[handle])}
                    data-holds-box=""
                    onPointerDown={(event) => startTopBorder(event, id, handle)}
                  />
                ))}
              {customizing && (
                <BoxControls
                  pane={panes[id]}
                  hidden={hidden}
                  onHiddenChange={(next) => setHidden(id, next)}
                  onArrow={(arrow, resizes) => pressArrow(id, arrow, resizes)}
                />
              )}
            </div>
          ))}
        </GridLayout>
      )}
      {customizing && <LayoutBar name={name} onReset={arranging.onReset} onDone={() => onCustomizingChange(false)} />}
    </div>
  );
}

/**
 * Stands outside the component so that its identity stays the same between drawings. The ref has
 * to reach the span, as the kit finds the handle through it.
 */
function resizeHandle(handle: ResizeHandleAxis, ref: Ref<HTMLElement>) {
  return (
    <span
      ref={ref}
      data-handle={handle}
      className={classNames('react-resizable-handle', styles.handle, styles[handle])}
    />
  );
}
