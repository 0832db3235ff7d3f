import { GUIDE_GROUP, GUIDE_NAME, GUIDE_SECTION } from './guideMarks';

export type GuideTarget = { name: string; group: string; element: HTMLElement; top: number; bottom: number };

/** How far down the visible part of a page one reads. */
const READING_LINE = 0.35;

/** What a page has marked for its guide, row by row, where it stands in the window at this moment. */
export function findTargets(root: HTMLElement): GuideTarget[] {
  return [...root.querySelectorAll<HTMLElement>(`[${GUIDE_NAME}]`)]
    .map((element) => ({ element, box: element.getBoundingClientRect() }))
    .sort((a, b) => a.box.top - b.box.top || a.box.left - b.box.left)
    .map(({ element, box: { top, bottom } }) => ({
      name: element.getAttribute(GUIDE_NAME) ?? '',
      group: groupOf(element),
      element,
      top,
      bottom,
    }));
}

function groupOf(element: HTMLElement): string {
  const own = element.getAttribute(GUIDE_GROUP);
  return own || (element.closest(`[${GUIDE_SECTION}]`)?.getAttribute(GUIDE_SECTION) ?? 'Overview');
}

type Edges = Pick<GuideTarget, 'top' | 'bottom'>;
type View = { top: number; height: number; atEnd: boolean };

/** What is being read, of targets in their order: a row of boxes side by side, or the box above a gap. */
export function currentTargets<T extends Edges>(targets: readonly T[], { top, height, atEnd }: View): T[] {
  // The last row may never reach the reading line.
  const lowest = targets.reduce((most, target) => Math.max(most, target.top), Number.NEGATIVE_INFINITY);
  if (atEnd) return targets.filter((target) => target.top >= lowest - 4);
  const line = top + height * READING_LINE;
  const crossed = targets.filter((target) => target.top <= line && line < target.bottom);
  if (crossed.length > 0) return crossed;
  const above = targets.findLast((target) => target.top <= line) ?? targets[0];
  return above ? [above] : [];
}

/** The name without what stands in brackets, unless that is all of it. */
export function shortName(name: string): string {
  return name.replace(/\s*\([^)]*\)\s*/g, ' ').trim() || name;
}
