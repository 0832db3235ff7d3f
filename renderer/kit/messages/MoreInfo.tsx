import { Info } from 'lucide-react';
import { useEffect, useRef, useState } from 'react';
import { showOnTop } from '../dialogs/showOnTop';
import { classNames } from '../styles/classNames';
import styles from './MoreInfo.module.css';

/** The widest a help tip may be, in pixels. */
const TIP_WIDTH = 340;
const WINDOW_MARGIN = 16;
const TIP_DELAY = 150;

/** Whether a tip that starts at the mark would come too near the window's right edge. */
export function opensToTheLeft(markLeft: number, windowWidth: number): boolean {
  return markLeft + TIP_WIDTH > windowWidth - WINDOW_MARGIN;
}

/** A small mark after a help text that says more while it is pointed at or was reached by key. */
export function MoreInfo({ text }: { text: string }) {
  const mark = useRef<HTMLButtonElement>(null);
  const timer = useRef(0);
  const [toTheLeft, setToTheLeft] = useState(false);
  const [isShown, setShown] = useState(false);

  const show = () => {
    setToTheLeft(opensToTheLeft(mark.current?.getBoundingClientRect().left ?? 0, window.innerWidth));
    window.clearTimeout(timer.current);
    timer.current = window.setTimeout(() => setShown(true), TIP_DELAY);
  };
  const hide = () => {
    if (mark.current?.matches(':hover, :focus-visible')) return;
    window.clearTimeout(timer.current);
    setShown(false);
  };
  useEffect(() => () => window.clearTimeout(timer.current), []);

  return (
    <span className={styles.holder}>
      <button
        ref={mark}
        type="button"
        aria-label={text}
        className={styles.mark}
        onPointerEnter={show}
        onPointerLeave={hide}
        // Not its focus: what goes, as the row of a restored trade does, hands that on to whatever stands next.
        onKeyUp={({ key }) => key === 'Tab' && show()}
        onClick={show}
        onBlur={hide}
      >
        <Info aria-hidden />
      </button>
      {isShown && (
        <span
          ref={showOnTop}
          popover="manual"
          role="tooltip"
          className={classNames(styles.tip, toTheLeft && styles.left)}
          style={{ maxWidth: TIP_WIDTH }}
        >
          {text}
        </span>
      )}
    </span>
  );
}
