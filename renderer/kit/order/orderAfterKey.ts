import { moveItem } from './moveItem';

const STEPS: Record<string, 1 | -1 | undefined> = { ArrowLeft: -1, ArrowUp: -1, ArrowRight: 1, ArrowDown: 1 };

/** For screen readers: the keys that move an entry of a row or of a list. */
export const MOVE_KEYS = {
  across: 'Control+ArrowLeft Control+ArrowRight',
  down: 'Control+ArrowUp Control+ArrowDown',
};

type PressedKey = { key: string; ctrlKey: boolean; preventDefault: () => void };

/**
 * The keyboard's way of dragging: Ctrl and an arrow key take an entry past its neighbour among those in view. Null when
 * the key moves nothing.
 */
export function orderAfterKey(
  event: PressedKey,
  id: string,
  inView: readonly string[],
  order: readonly string[],
): string[] | null {
  const step = event.ctrlKey ? STEPS[event.key] : undefined;
  if (step === undefined) return null;
  event.preventDefault();
  const neighbour = inView[inView.indexOf(id) + step];
  return neighbour === undefined ? null : moveItem(order, id, neighbour, step < 0 ? 'before' : 'after');
}
