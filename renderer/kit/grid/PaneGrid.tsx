import { type ReactNode, useMemo } from 'react';
import { GridLayout, useContainerWidth } from 'react-grid-layout';
import { absoluteStrategy } from 'react-grid-layout/core';
import { classNames } from '../controls/classNames';
import { GRID_COLUMNS, GRID_GAP, GRID_ROW, type GridBox } from './gridBox';
import type { GridPane } from './gridPane';
import { LayoutBar } from './LayoutBar';
import styles from './PaneGrid.module.css';
import { PaneToggle } from './PaneToggle';
import type { Arranging } from './useArrangedLayout';

type PaneGridProps<Id extends string> = {
  /** The page's name, as the layout bar writes it. */
  name: string;
  panes: Record<Id, GridPane>;
  /** The stored boxes, in their stored order. */
  boxes: readonly GridBox<Id>[];
  onBoxesChange: (boxes: GridBox<Id>[]) => void;
  arranging: Arranging;
  customizing: boolean;
  onCustomizingChange: (customizing: boolean) => void;
  /** Draws one pane as a single element, which fills its box. */
  children: (id: Id) => ReactNode;
};

const GRID = { cols: GRID_COLUMNS, rowHeight: GRID_ROW, margin: [GRID_GAP, 0], containerPadding: [0, 0] } as const;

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
  const { width, mounted, containerRef } = useContainerWidth({ measureBeforeMount: true });
  const shown = useMemo(() => boxes.filter((box) => customizing || !box.hidden), [boxes, customizing]);
  const layout = useMemo(() => shown.map(({ id, x, y, w, h }) => ({ i: id, x, y, w, h })), [shown]);

  function setHidden(id: Id, hidden: boolean): void {
    onBoxesChange(boxes.map((box) => (box.id === id ? { ...box, hidden } : box)));
  }

  return (
    <div ref={containerRef} className={classNames(styles.grid, customizing && styles.customizing)}>
      {mounted && (
        <GridLayout
          width={width}
          layout={layout}
          gridConfig={GRID}
          positionStrategy={absoluteStrategy}
          dragConfig={{ enabled: false }}
          resizeConfig={{ enabled: false }}
        >
          {shown.map(({ id, hidden }) => (
            <div key={id} className={classNames(styles.box, hidden && styles.hidden)} {...panes[id].marks}>
              <div className={styles.body} data-box-body="">
                {children(id)}
              </div>
              {customizing && !panes[id].alwaysShown && (
                <div className={styles.controls}>
                  <PaneToggle label={panes[id].title} hidden={hidden} onChange={(next) => setHidden(id, next)} />
                </div>
              )}
            </div>
          ))}
        </GridLayout>
      )}
      {customizing && <LayoutBar name={name} onReset={arranging.onReset} onDone={() => onCustomizingChange(false)} />}
    </div>
  );
}
