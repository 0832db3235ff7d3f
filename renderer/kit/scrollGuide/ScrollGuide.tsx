import { useEffect, useRef, useState } from 'react';
import { scrollMotion } from '../display/lessMotion';
import { focusPlace } from '../focus/focusPlace';
import { useKeyLayer } from '../focus/keyStack';
import { classNames } from '../styles/classNames';
import { GuideList } from './GuideList';
import { type GuideTarget, shortName } from './guideTargets';
import styles from './ScrollGuide.module.css';
import { useGuidePlace } from './useGuidePlace';

type ScrollGuideProps = {
  /** Holds what the page has marked; null until it stands. */
  root: HTMLElement | null;
  /** Names the list, and the button that opens it by keyboard. */
  label: string;
};

const OPEN_DELAY_MS = 150;
const CLOSE_DELAY_MS = 250;
/** Between a box that was jumped to and the top of the page. */
const MARGIN = 12;

/** Says beside the scroll bar which box of a long page is being read, and leads to the others. */
export function ScrollGuide({ root, label }: ScrollGuideProps) {
  const { place, isScrolling } = useGuidePlace(root);
  const [open, setOpen] = useState<'pointer' | 'keys' | null>(null);
  const [isHovered, setHovered] = useState(false);
  const button = useRef<HTMLButtonElement>(null);
  const timer = useRef(0);
  useEffect(() => () => window.clearTimeout(timer.current), []);

  // One timer: a later wish takes the place of the one that still waits.
  function setLater(next: typeof open, delay: number): void {
    window.clearTimeout(timer.current);
    timer.current = window.setTimeout(() => setOpen(next), delay);
  }
  function setNow(next: typeof open): void {
    window.clearTimeout(timer.current);
    setOpen(next);
  }
  function onLeave(): void {
    setHovered(false);
    if (open) setLater(null, CLOSE_DELAY_MS);
    else window.clearTimeout(timer.current);
  }
  function close(): void {
    if (open === 'keys') button.current?.focus();
    setNow(null);
  }
  function jump({ element }: GuideTarget): void {
    const area = element.closest('main');
    const distance = element.getBoundingClientRect().top - (area?.getBoundingClientRect().top ?? 0);
    area?.scrollBy({ top: distance - MARGIN, behavior: scrollMotion() });
    if (open === 'keys') focusPlace(element);
    setNow(null);
  }
  useKeyLayer({ onEscape: close, isMenu: true }, open !== null);

  if (!place) return null;
  const { top, areaTop, right } = place;
  return (
    <>
      <button
        ref={button}
        type="button"
        aria-expanded={open !== null}
        className={styles.button}
        style={{ top: areaTop + MARGIN, right }}
        onClick={() => setNow(open ? null : 'keys')}
      >
        {label}
      </button>
      <span
        aria-hidden
        className={classNames(styles.label, (isScrolling || isHovered) && !open && styles.shown)}
        style={{ top, right }}
        // A move, not its coming: it may appear under a pointer that rests there while the wheel turns.
        onPointerMove={() => {
          if (isHovered) return;
          setHovered(true);
          setLater('pointer', OPEN_DELAY_MS);
        }}
        onPointerLeave={onLeave}
      >
        {shortName(place.current[0]?.name ?? '')}
      </span>
      {open && (
        <GuideList
          label={label}
          place={place}
          takesFocus={open === 'keys'}
          onJump={jump}
          onPointerEnter={() => window.clearTimeout(timer.current)}
          onPointerLeave={onLeave}
          onBlur={({ currentTarget, relatedTarget }) => {
            const isInside = currentTarget.contains(relatedTarget) || relatedTarget === button.current;
            if (open === 'keys' && !isInside) setNow(null);
          }}
        />
      )}
    </>
  );
}
