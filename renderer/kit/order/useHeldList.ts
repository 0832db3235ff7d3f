import { type MouseEvent, useState } from 'react';

/**
 * A list as it was when something in it was pressed, until the pointer has left it: once the pressed entry is taken out
 * or put elsewhere, another press on the spot would fall on a neighbour.
 */
export function useHeldList<List>(list: List) {
  const [held, setHeld] = useState<{ list: List } | null>(null);
  const letGo = () => setHeld(null);
  const hold = ({ button, detail }: MouseEvent) => {
    // A key presses without a pointer that could leave.
    if (button === 0 && detail > 0) setHeld((before) => before ?? { list });
  };
  return {
    list: held ? held.list : list,
    letGo,
    /** For the element around the list. */
    areaProps: {
      // Ahead of the click: a tick box that is drawn anew in the middle of it loses its tick.
      onMouseDownCapture: hold,
      // The hand may have slipped out of the list in between.
      onClick: hold,
      onMouseLeave: letGo,
    },
  };
}
