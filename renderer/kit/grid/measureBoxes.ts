import type { GridPane } from './gridPane';
import type { BoxNeed } from './layoutItems';
import styles from './PaneGrid.module.css';

export type BoxBody = { id: string; pane: GridPane; body: HTMLElement };

/** What the content of each box needs. The measuring state comes and goes without being drawn. */
export function measureBoxes(bodies: readonly BoxBody[]): Map<string, BoxNeed> {
  const contents = bodies.flatMap(({ id, pane, body }) => {
    const content = body.firstElementChild;
    if (!(content instanceof HTMLElement) || pane.fullSize) return [];
    return [{ id, pane, body, content, table: content.querySelector('table') }];
  });

  // All written before anything is read, so that the page is laid out twice and not twice for each box.
  for (const { content, pane } of contents) if (pane.height) content.classList.add(styles.natural ?? '');
  const heights = contents.map(({ pane, content }) =>
    pane.height ? Math.ceil(content.getBoundingClientRect().height) : 0,
  );
  for (const { content } of contents) content.classList.remove(styles.natural ?? '');

  const tableWidths = contents.map(({ table }) => table?.style.width);
  for (const { table } of contents) if (table) table.style.width = 'min-content';
  const widths = contents.map(({ content, table }) =>
    table ? table.offsetWidth + content.offsetWidth - content.clientWidth + horizontalPadding(content) : 0,
  );
  contents.forEach(({ table }, place) => {
    if (table) table.style.width = tableWidths[place] ?? '';
  });

  return new Map(
    contents.map(({ id, body }, place) => [
      id,
      { height: heights[place] ?? 0, width: widths[place] ?? 0, measuredAt: body.offsetWidth },
    ]),
  );
}

function horizontalPadding(element: HTMLElement): number {
  const { paddingLeft, paddingRight } = getComputedStyle(element);
  return Number.parseFloat(paddingLeft) + Number.parseFloat(paddingRight);
}
