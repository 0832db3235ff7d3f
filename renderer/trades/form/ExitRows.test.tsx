/*
 * Renders the rows to plain HTML and reads the labels of the marked inputs from it, so no browser
 * is needed.
 */
import { renderToStaticMarkup } from 'react-dom/server';
import { expect, it } from 'vitest';
import { ExitRows } from './ExitRows';
import { emptyBoxes } from './tradeBoxes';

it('marks what an exit still lacks, once the form was refused', () => {
  const marked = (error?: string) => {
    const rows = <ExitRows boxes={emptyBoxes('Sim1', '2026-06-10')} onChange={() => {}} error={error} />;
    const boxes = renderToStaticMarkup(rows).match(/<input[^>]*>/g) ?? [];
    return boxes.filter((box) => box.includes('aria-invalid')).map((box) => /aria-label="([^"]*)"/.exec(box)?.[1]);
  };
  expect(marked()).toEqual([]);
  // Quantity and date aren't marked, since the empty boxes already start with usable values for
  // both.
  expect(marked('Each exit needs a price.')).toEqual(['Exit 1 price', 'Exit 1 time']);
});
