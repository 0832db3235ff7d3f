import { useEffect, useState } from 'react';
import { buttonRoom } from '../buttonRoom';
import { currentTargets, findTargets, type GuideTarget } from './guideTargets';

/** Where the guide stands, in pixels of the window. */
export type GuidePlace = {
  targets: GuideTarget[];
  current: GuideTarget[];
  /** Beside the middle of the scroll bar's thumb. */
  top: number;
  areaTop: number;
  /** Above the round add button. */
  areaBottom: number;
  /** From the window's right edge. */
  right: number;
};

/** Clear of the scroll bar. */
const GAP = 8;
const LABEL_ROOM = 16;
const LABEL_LINGER_MS = 900;

/** Follows the scrolling page around `root`; null while there is nothing to scroll to. */
export function useGuidePlace(root: HTMLElement | null): { place: GuidePlace | null; isScrolling: boolean } {
  const [place, setPlace] = useState<GuidePlace | null>(null);
  const [isScrolling, setScrolling] = useState(false);

  useEffect(() => {
    const area = root?.closest('main');
    if (!root || !area) return;
    let timer = 0;
    const measure = () => setPlace(measurePlace(root, area));
    const onScroll = () => {
      measure();
      setScrolling(true);
      window.clearTimeout(timer);
      timer = window.setTimeout(() => setScrolling(false), LABEL_LINGER_MS);
    };
    const sizes = new ResizeObserver(measure);
    sizes.observe(root);
    sizes.observe(area);
    area.addEventListener('scroll', onScroll, { passive: true });
    return () => {
      window.clearTimeout(timer);
      sizes.disconnect();
      area.removeEventListener('scroll', onScroll);
    };
  }, [root]);

  return { place, isScrolling };
}

function measurePlace(root: HTMLElement, area: HTMLElement): GuidePlace | null {
  const targets = findTargets(root);
  const { clientHeight: height, scrollHeight, scrollTop } = area;
  if (scrollHeight <= height + 1 || targets.length === 0) return null;
  const { top, bottom, right } = area.getBoundingClientRect();
  const areaBottom = bottom - buttonRoom(area);
  const thumbMiddle = top + ((scrollTop + height / 2) * height) / scrollHeight;
  const bar = area.offsetWidth - area.clientWidth || 12;
  return {
    targets,
    current: currentTargets(targets, { top, height, atEnd: scrollTop + height >= scrollHeight - 2 }),
    top: Math.max(top + LABEL_ROOM, Math.min(thumbMiddle, areaBottom - LABEL_ROOM)),
    areaTop: top,
    areaBottom,
    right: window.innerWidth - right + bar + GAP,
  };
}
