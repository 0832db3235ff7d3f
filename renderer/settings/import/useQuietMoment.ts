import { useEffect, useRef, useState } from 'react';
import { takesText } from '../../kit/focus/keyStack';

/** Who hasn't typed for this long has finished the sentence. */
const QUIET_MS = 2000;
const LOOK_MS = 250;

/** For a question that nobody asked for: true once nothing is being typed and no picture fills the window. */
export function useQuietMoment(wanted: boolean): boolean {
  const typedAt = useRef(Number.NEGATIVE_INFINITY);
  const [isQuiet, setIsQuiet] = useState(false);

  useEffect(() => {
    const note = ({ target }: KeyboardEvent) => {
      if (takesText(target)) typedAt.current = performance.now();
    };
    window.addEventListener('keydown', note, true);
    return () => window.removeEventListener('keydown', note, true);
  }, []);

  useEffect(() => {
    if (!wanted) return;
    const look = () => {
      if (performance.now() - typedAt.current < QUIET_MS || document.querySelector('[data-picture]')) return;
      clearInterval(timer);
      setIsQuiet(true);
    };
    const timer = setInterval(look, LOOK_MS);
    look();
    return () => {
      clearInterval(timer);
      setIsQuiet(false);
    };
  }, [wanted]);

  return wanted && isQuiet;
}
