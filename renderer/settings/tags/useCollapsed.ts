/*
 * Keeps the keys of folded boxes as one stored list of text and answers questions about it by key.
 */
import { isListOf, isText } from '../../../shared/values/checks';
import { toggled } from '../../../shared/values/toggled';
import { usePersistentState } from '../../kit/preferences/preferences';

export type Collapsed = { isHidden: (key: string) => boolean; toggle: (key: string) => void };

/** Which boxes and categories the trader has folded up. */
export function useCollapsed(): Collapsed {
  const [hidden, setHidden] = usePersistentState<string[]>('ui.tagSettingsHidden', [], isStringList);
  return {
    // A key that was never toggled is not in the list, so boxes start out open.
    isHidden: (key) => hidden.includes(key),
    // Works from the latest list, not the rendered one.
    toggle: (key) => setHidden((now) => toggled(now, key)),
  };
}

function isStringList(value: unknown): value is string[] {
  return isListOf(value, (entry): entry is string => isText(entry));
}
