import { useDoubleClicks } from './buttons/useDoubleClicks';
import { useMovedPresses } from './buttons/useMovedPresses';
import { useSelectOnPress } from './fields/useSelectOnPress';
import { useKeptFocus } from './focus/useKeptFocus';

/** What holds for every control in the window. The order counts: a press that one rule stops never reaches the next. */
export function useControlRules(): void {
  // When what has the keyboard goes or is disabled, its place has the keyboard next.
  useKeptFocus();
  // The second press of a double click counts only for what took the first, and doesn't close what that one opened.
  useDoubleClicks();
  // A press counts for what it fell on, also when that has moved away before the button is let go.
  useMovedPresses();
  // A number, a date or a time is selected by the press that brings it the keyboard, and by Enter where each key counts.
  useSelectOnPress();
}
