import { useEffect, useRef } from 'react';
import { takesText } from '../../kit/focus/keyStack';

const takers: object[] = [];

/** Called when an image is pasted anywhere in the window; of several takers the one that came last gets it. */
export function usePastedImage(onPaste: () => void): void {
  const latest = useRef(onPaste);
  useEffect(() => {
    latest.current = onPaste;
  });

  useEffect(() => {
    const take = (event: ClipboardEvent) => {
      if (takers.at(-1) !== take || !isImagePaste(event)) return;
      event.preventDefault();
      latest.current();
    };
    takers.push(take);
    window.addEventListener('paste', take);
    return () => {
      takers.splice(takers.indexOf(take), 1);
      window.removeEventListener('paste', take);
    };
  }, []);
}

function isImagePaste({ clipboardData, target }: ClipboardEvent): boolean {
  if (!clipboardData) return false;
  // Cells of a spreadsheet come as text and as their picture; a text field wants the text.
  if (takesText(target) && clipboardData.types.includes('text/plain')) return false;
  return [...clipboardData.items].some(({ type }) => type.startsWith('image/'));
}
