import type { PointerEvent } from 'react';

/** A name of any length in a place that stays narrow: what doesn't fit shows on hover. */
export function CutText({ children }: { children: string }) {
  return (
    <span className="cut" onPointerEnter={nameWhole}>
      {children}
    </span>
  );
}

function nameWhole({ currentTarget: text }: PointerEvent<HTMLElement>): void {
  if (text.scrollWidth > text.clientWidth) text.title = text.textContent;
  else text.removeAttribute('title');
}
