import { useEffect, useState } from 'react';

const MARGIN = 16;
const LEAST = 240;

/** The height that keeps a pinned element inside its page's scrolling area, whatever the window's. */
export function useFitToScroller(element: HTMLElement | null): number | undefined {
  const [height, setHeight] = useState<number>();
  useEffect(() => {
    const scroller = element?.closest('main');
    if (!scroller) return;
    const measure = () => {
      const above = Number.parseFloat(getComputedStyle(scroller).paddingTop);
      setHeight(Math.max(LEAST, scroller.clientHeight - above - MARGIN));
    };
    const observer = new ResizeObserver(measure);
    observer.observe(scroller);
    return () => observer.disconnect();
  }, [element]);
  return height;
}
