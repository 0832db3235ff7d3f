import { isBoolean, usePersistentState } from '../preferences/preferences';

/** Where the navigation bar sits. */
export type NavPosition = 'top' | 'left';

export const NAV_POSITIONS: readonly { value: NavPosition; label: string }[] = [
  { value: 'top', label: 'Top' },
  { value: 'left', label: 'Left' },
];

function isNavPosition(value: unknown): value is NavPosition {
  return NAV_POSITIONS.some((position) => position.value === value);
}

export function useNavPosition() {
  return usePersistentState<NavPosition>('ui.navPosition', 'top', isNavPosition);
}

/** Whether the menu shows icons only, at either position. */
export function useNavCollapsed() {
  return usePersistentState('ui.navCollapsed', false, isBoolean);
}
