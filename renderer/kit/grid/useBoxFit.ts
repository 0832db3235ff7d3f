/*
 * Measures the boxes whenever their sizes or children change, and passes the result to React only
 * when it differs. Both observers call `run`, which scales the boxes, measures them and renews the
 * set of watched elements. The pause flag and the current `run` are kept in refs, so pausing
 * causes no render and the end of a pause can measure at once.
 */
import { useCallback, useEffect, useRef, useState } from 'react';
import type { GridPane } from './gridPane';
import type { BoxNeeds } from './layoutItems';
import { type BoxBody, measureBoxes } from './measureBoxes';

const NO_NEEDS: BoxNeeds = new Map();

/** Keeps measuring what the content of each box on the grid needs, but not while boxes are dragged. */
export function useBoxFit(grid: HTMLElement | null, panes: Readonly<Record<string, GridPane>>) {
  const [needs, setNeeds] = useState(NO_NEEDS);
  const paused = useRef(false);
  const fit = useRef<(() => void) | null>(null);

  useEffect(() => {
    if (grid === null) return;
    const sizes = new ResizeObserver(run);
    const contents = new MutationObserver(run);
    contents.observe(grid, { childList: true });
    let watched = new Set<Element>();

    function run(): void {
      if (grid === null) return;
      const bodies = bodiesOf(grid, panes);
      for (const box of bodies) scale(box);
      if (!paused.current) {
        const measured = measureBoxes(bodies);
        // Keeping the old map when nothing differs spares a render, which could otherwise set off
        // the next measurement.
        setNeeds((last) => (isSame(last, measured) ? last : measured));
      }
      const now = new Set(bodies.flatMap(({ body }) => watchedIn(body)));
      // A newly observed element is reported once, which brings another run; those already watched
      // are left alone so that this comes to rest.
      for (const element of watched) if (!now.has(element)) sizes.unobserve(element);
      for (const element of now) if (!watched.has(element)) sizes.observe(element);
      for (const { body } of bodies) {
        contents.observe(body, { childList: true });
        if (body.firstElementChild) contents.observe(body.firstElementChild, { childList: true });
      }
      watched = now;
    }

    fit.current = run;
    run();
    return () => {
      fit.current = null;
      sizes.disconnect();
      contents.disconnect();
    };
  }, [grid, panes]);

  const setPaused = useCallback((flag: boolean) => {
    paused.current = flag;
    // Changes during the pause were not measured, so that is made up for here.
    if (!flag) fit.current?.();
  }, []);
  return { needs, setPaused };
}

function bodiesOf(grid: HTMLElement, panes: Readonly<Record<string, GridPane>>): BoxBody[] {
  return [...grid.querySelectorAll<HTMLElement>(':scope > [data-grid-id] > [data-box-body]')].flatMap((body) => {
    const id = body.parentElement?.dataset.gridId ?? '';
    const pane = panes[id];
    return pane ? [{ id, pane, body }] : [];
  });
}

/** Enough to see content grow or shrink without watching every element of it. */
function watchedIn(body: HTMLElement): Element[] {
  return [body, ...body.querySelectorAll(':scope > * > *, :scope > * > * > *')];
}

function scale({ pane, body }: BoxBody): void {
  if (!pane.fullSize) return;
  // A body of 300 by 150 for a full size of 400 by 300 gives 0.5, the smaller share; content is
  // never enlarged or scaled below half.
  const share = Math.min(1, body.clientWidth / pane.fullSize.width, body.clientHeight / pane.fullSize.height);
  body.style.setProperty('--cal-scale', Math.max(0.5, share).toFixed(3));
}

function isSame(a: BoxNeeds, b: BoxNeeds): boolean {
  // Spread into entries because a `Map` itself turns into an empty object in JSON; the order of
  // the boxes counts too.
  return JSON.stringify([...a]) === JSON.stringify([...b]);
}
