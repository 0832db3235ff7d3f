/*
 * Holds the dragged entry and its landing place as state, and hands out the handlers for the
 * elements that are dragged and dropped on. Hovering moves the landing place, and a drop passes
 * the rearranged list to the caller. The order itself isn't kept here, so the list changes only
 * when the caller passes a new one.
 */
import { type DragEvent, useState } from 'react';
import { type DropSide, moveItem } from './columnOrder';

type Target = { id: string; side: DropSide };

/** Rearranges a list by dragging its entries; a drag that began elsewhere has no effect. */
export function useDragOrder(
  order: readonly string[],
  onOrderChange: (order: string[]) => void,
  isInFirstHalf: (event: DragEvent<HTMLElement>) => boolean,
) {
  const [dragged, setDragged] = useState<string | null>(null);
  const [target, setTarget] = useState<Target | null>(null);

  function end() {
    setDragged(null);
    setTarget(null);
  }

  return {
    isDragged: (id: string) => id === dragged,
    /** The side on which the dragged entry would land beside this one. */
    sideOf: (id: string): DropSide | null => (target?.id === id && id !== dragged ? target.side : null),
    sourceProps: (id: string) => ({
      draggable: true,
      onDragStart(event: DragEvent<HTMLElement>) {
        event.dataTransfer.setData('text/plain', id);
        event.dataTransfer.effectAllowed = 'move';
        setDragged(id);
      },
      onDragEnd: end,
    }),
    targetProps: (id: string) => ({
      onDragOver(event: DragEvent<HTMLElement>) {
        // Without `preventDefault` the browser doesn't accept a drop here, which is how foreign
        // drags are turned away.
        if (dragged === null) return;
        event.preventDefault();
        const side = isInFirstHalf(event) ? 'before' : 'after';
        // This event repeats while the pointer rests, so the state is set only when the entry or
        // the half changes.
        if (target?.id !== id || target.side !== side) setTarget({ id, side });
      },
      onDrop(event: DragEvent<HTMLElement>) {
        if (dragged === null || target === null) return;
        event.preventDefault();
        onOrderChange(moveItem(order, dragged, target.id, target.side));
        end();
      },
    }),
  };
}
