import type { DragEvent } from 'react';
import { useReorder } from '../../kit/order/useReorder';

/** Rearranges entries by their handles; an order that is the same as before is not handed on. */
export function useIdReorder(ids: readonly number[], onOrderChange: (ids: number[]) => void) {
  const order = ids.map(String);
  const reorder = useReorder(
    order,
    (next) => {
      if (next.some((id, place) => id !== order[place])) onOrderChange(next.map(Number));
    },
    'down',
  );
  return {
    /** For the entry itself, on which others are dropped. */
    entryProps: (id: number) => ({
      ...reorder.targetProps(String(id)),
      'data-drop': reorder.sideOf(String(id)) ?? undefined,
    }),
    handleProps(id: number) {
      const source = reorder.sourceProps(String(id));
      return {
        ...source,
        onDragStart(event: DragEvent<HTMLElement>) {
          source.onDragStart(event);
          const entry = event.currentTarget.closest('li');
          if (entry) event.dataTransfer.setDragImage(entry, 0, 0);
        },
      };
    },
  };
}
