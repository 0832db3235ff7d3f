import type { ReactElement } from 'react';
import { renderToStaticMarkup } from 'react-dom/server';
import { MAX_PDF_TEXT } from '../../../../shared/trades/exports';
import { nextTurn } from '../../../kit/background/nextTurn';

/** How long the window may stand still, in milliseconds. */
const SLICE_MS = 30;

/** Boxes that are printed at once. */
const PART_SIZE = 500;

/** How far a text may look too long after its first boxes, which can be the longest ones, and still be written. */
const LEEWAY = 1.5;

/**
 * Writes the boxes of a long list out, one after the other, in parts to be printed one by one. Each box takes several
 * milliseconds, most of it for its chart, so the window gets its turn in between. Null for a list whose text would be
 * too long for a PDF: most often that shows after a few seconds.
 */
export async function writeTradeSections(sections: readonly ReactElement[]): Promise<string[] | null> {
  const parts: string[] = [];
  let texts: string[] = [];
  let length = 0;
  let sliceEnd = performance.now() + SLICE_MS;
  for (const section of sections) {
    const text = renderToStaticMarkup(section);
    texts.push(text);
    length += text.length;
    if (length > MAX_PDF_TEXT) return null;
    if (texts.length === PART_SIZE) {
      parts.push(texts.join(''));
      texts = [];
      const expected = (length / (parts.length * PART_SIZE)) * sections.length;
      if (expected > LEEWAY * MAX_PDF_TEXT) return null;
    }
    if (performance.now() >= sliceEnd) {
      await nextTurn();
      sliceEnd = performance.now() + SLICE_MS;
    }
  }
  return texts.length > 0 ? [...parts, texts.join('')] : parts;
}
