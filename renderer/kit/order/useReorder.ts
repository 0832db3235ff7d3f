import { type DragEvent, type KeyboardEvent, useLayoutEffect, useRef, useState } from 'react';
import { controlAt } from '../buttons/controlAt';
import { isStill } from '../buttons/isStill';
import { takesText } from '../focus/keyStack';
import { type DropSide, moveItem } from './moveItem';
import { MOVE_KEYS, orderAfterKey } from './orderAfterKey';

type Target = { id: string; side: DropSide };

/**
 * Rearranges a list by dragging its entries, or with Ctrl and an arrow key on the one that has the focus. A drag that
 * began elsewhere has no effect.
 */
export function useReorder(
  order: readonly string[],
  onOrderChange: (order: string[]) => void,
  direction: 'across' | 'down',
) {
  const [dragged, setDragged] = useState<string | null>(null);
  const [target, setTarget] = useState<Target | null>(null);
  // The order may hold entries that aren't drawn; a key steps over them.
  const drawn: string[] = [];

  // An element that is put elsewhere in the page loses the focus.
  const moved = useRef<HTMLElement | null>(null);
  useLayoutEffect(() => {
    moved.current?.focus();
    moved.current = null;
  });

  /** Where the button went down; null once the pointer has left there: what is put back isn't pressed. */
  const press = useRef<{ x: number; y: number } | null>(null);

  function end() {
    setDragged(null);
    setTarget(null);
  }

  function sideAt({ currentTarget, clientX, clientY }: DragEvent<HTMLElement>): DropSide {
    const { left, top, width, height } = currentTarget.getBoundingClientRect();
    const isInFirstHalf = direction === 'across' ? clientX < left + width / 2 : clientY < top + height / 2;
    return isInFirstHalf ? 'before' : 'after';
  }

  return {
    isDragged: (id: string) => id === dragged,
    /** The side on which the dragged entry would land beside this one. */
    sideOf: (id: string): DropSide | null => (target?.id === id && id !== dragged ? target.side : null),
    /** For what is dragged; it has the focus or something in it has. */
    sourceProps(id: string) {
      drawn.push(id);
      return {
        draggable: true,
        'aria-keyshortcuts': MOVE_KEYS[direction],
        onDragStart(event: DragEvent<HTMLElement>) {
          event.dataTransfer.setData('text/plain', id);
          event.dataTransfer.effectAllowed = 'move';
          press.current = { x: event.clientX, y: event.clientY };
          setDragged(id);
        },
        onDragEnd({ nativeEvent }: DragEvent<HTMLElement>) {
          end();
          if (!press.current || !isStill(press.current, nativeEvent)) return;
          const pressed = controlAt(document.elementFromPoint(press.current.x, press.current.y));
          if (pressed instanceof HTMLElement) pressed.click();
        },
        onKeyDown(event: KeyboardEvent<HTMLElement>) {
          if (takesText(event.target)) return;
          const next = orderAfterKey(event, id, drawn, order);
          if (!next) return;
          if (event.target instanceof HTMLElement) moved.current = event.target;
          onOrderChange(next);
        },
      };
    },
    /** For the place on which something is dropped, often the same element. */
    targetProps(id: string) {
      const onDragOver = (event: DragEvent<HTMLElement>) => {
        if (dragged === null) return;
        event.preventDefault();
        if (press.current && !isStill(press.current, event.nativeEvent)) press.current = null;
        const side = sideAt(event);
        if (target?.id !== id || target.side !== side) setTarget({ id, side });
      };
      return {
        // What is let go as soon as it came in was never dragged over.
        onDragEnter: onDragOver,
        onDragOver,
        onDrop(event: DragEvent<HTMLElement>) {
          if (dragged === null) return;
          event.preventDefault();
          onOrderChange(moveItem(order, dragged, id, sideAt(event)));
          end();
        },
      };
    },
  };
}
