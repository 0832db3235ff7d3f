import { type RefObject, useEffect } from 'react';
import { focusWindow } from './focusWindow';
import { lastKeyboard } from './lastKeyboard';

type Steps = { onPrevious?: () => void; onNext?: () => void };

/** A step button that has led to the end of its list is disabled: what it steps through has the keyboard next. */
export function useEndOfSteps(place: RefObject<HTMLElement | null>, { onPrevious, onNext }: Steps): void {
  const [isFirst, isLast] = [!onPrevious, !onNext];
  // biome-ignore lint/correctness/useExhaustiveDependencies: a button is disabled at either end
  useEffect(() => {
    if (place.current && lastKeyboard().element?.matches('button:disabled')) focusWindow(place.current);
  }, [place, isFirst, isLast]);
}
