import { type MouseEvent, useState } from 'react';

/**
 * A list as it was when something in it was pressed, until the pointer has left it: once the pressed entry is taken out
 * or put elsewhere, another press on the spot would fall on a neighbour.
 */
export function useHeldList<List>(list: List) {
  const [held, setHeld] = useState<{ list: List } | null>(null);
  const letGo = () => setHeld(null);
  return {
    list: held ? held.list : list,
    letGo,
    /** For the element around the list. */
    areaProps: {
      // A key presses without a pointer that could leave.
      onClickCapture({ detail }: MouseEvent) {
        if (detail > 0) setHeld((before) => before ?? { list });
      },
      onMouseLeave: letGo,
    },
  };
}
