import { useEffect } from 'react';
import { focusPlace } from '../kit/focus/focusPlace';
import { showInMiddle } from '../kit/showInMiddle';
import { settingPlace } from './settingPlace';

const LOOK_MS = 60;
const LOOKS = 20;
const MARKED_MS = 1800;

/** A record of its own for each pick, so that the same setting can be pointed at again. */
export type Pointed = { setting: string };

/** Scrolls to the setting as soon as its card shows it, and marks it for a moment. */
export function usePointAt(pointed: Pointed | null): void {
  useEffect(() => {
    if (pointed === null) return;
    let looks = 0;
    let marked: HTMLElement | null = null;
    let timer = 0;
    const unmark = () => marked?.removeAttribute('data-pointed');
    const look = () => {
      looks += 1;
      marked = settingPlace(pointed.setting);
      if (marked !== null) {
        showInMiddle(marked);
        marked.dataset.pointed = '';
        // Unless the trader has gone on to something else by now. Not on its control, which a key might change.
        if (document.activeElement?.contains(marked)) focusPlace(marked);
        timer = window.setTimeout(unmark, MARKED_MS);
      } else if (looks < LOOKS) {
        timer = window.setTimeout(look, LOOK_MS);
      }
    };
    timer = window.setTimeout(look, LOOK_MS);
    return () => {
      window.clearTimeout(timer);
      unmark();
    };
  }, [pointed]);
}
