import { useLayoutEffect } from 'react';

/** Ids of the two elements whose edges say where the page area lies. */
export const WORKSPACE_ID = 'workspace';
export const TOP_BAR_ID = 'top-bar';

const SIDE_MENU_GAP = 36;
const TOP_MENU_GAP = 90;

/** Tells the style sheets where the page area lies: pop-ups cover only that part of the window. */
export function usePageAreaVars(): void {
  useLayoutEffect(() => {
    const workspace = document.getElementById(WORKSPACE_ID);
    const topBar = document.getElementById(TOP_BAR_ID);
    if (workspace === null || topBar === null) return;

    const measure = (): void => {
      const area = workspace.getBoundingClientRect();
      const left = Math.round(area.left);
      const right = Math.round(window.innerWidth - area.right);
      const measures = {
        '--page-top': Math.round(topBar.getBoundingClientRect().bottom),
        '--page-left': left,
        '--page-right': right,
        '--page-bottom': Math.round(window.innerHeight - area.bottom),
        '--page-gap': left > 0 || right > 0 ? SIDE_MENU_GAP : TOP_MENU_GAP,
        '--scroll-bar': scrollBarWidth(),
      };
      for (const [name, pixels] of Object.entries(measures)) {
        document.documentElement.style.setProperty(name, `${pixels}px`);
      }
    };

    const observer = new ResizeObserver(measure);
    observer.observe(workspace);
    observer.observe(topBar);
    window.addEventListener('resize', measure);
    return () => {
      observer.disconnect();
      window.removeEventListener('resize', measure);
    };
  }, []);
}

/** Depends on the system and the zoom. */
function scrollBarWidth(): number {
  const probe = document.createElement('div');
  probe.style.cssText = 'position: fixed; width: 100px; overflow: auto; scrollbar-gutter: stable';
  document.body.append(probe);
  const width = 100 - probe.clientWidth;
  probe.remove();
  return width;
}
