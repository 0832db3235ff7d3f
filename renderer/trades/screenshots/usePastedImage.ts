import { type RefObject, useEffect, useRef } from 'react';
import { takesText } from '../../kit/focus/keyStack';

/** Called when an image is pasted anywhere in the window, unless a dialog lies over the element that takes it. */
export function usePastedImage(taker: RefObject<HTMLElement | null>, onPaste: () => void): void {
  const latest = useRef(onPaste);
  useEffect(() => {
    latest.current = onPaste;
  });

  useEffect(() => {
    const take = (event: ClipboardEvent) => {
      if (isCovered(taker.current) || !isImagePaste(event)) return;
      event.preventDefault();
      latest.current();
    };
    window.addEventListener('paste', take);
    return () => window.removeEventListener('paste', take);
  }, [taker]);
}

function isCovered(element: HTMLElement | null): boolean {
  // Each dialog that opens comes after those it lies over.
  const topmost = [...document.querySelectorAll('[aria-modal="true"]')].at(-1);
  return topmost !== undefined && !topmost.contains(element);
}

function isImagePaste({ clipboardData, target }: ClipboardEvent): boolean {
  if (!clipboardData) return false;
  // Cells of a spreadsheet come as text and as their picture; a text field wants the text.
  if (takesText(target) && clipboardData.types.includes('text/plain')) return false;
  return [...clipboardData.items].some(({ type }) => type.startsWith('image/'));
}
