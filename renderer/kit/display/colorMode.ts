import { useCallback, useLayoutEffect, useSyncExternalStore } from 'react';
import { isBoolean, usePersistentState } from '../preferences/preferences';
import { type DisplayPrefs, type Option, oneOf } from './displayPrefs';

type ColorMode = 'light' | 'dark' | 'system';
export type ResolvedMode = 'light' | 'dark';

export const COLOR_MODES: readonly Option<ColorMode>[] = [
  { value: 'light', label: 'Light' },
  { value: 'dark', label: 'Dark' },
  { value: 'system', label: 'Match Windows' },
];
const isColorMode = oneOf(COLOR_MODES);

export function useColorMode() {
  return usePersistentState<ColorMode>('ui.colorMode', 'dark', isColorMode);
}

const darkQuery = '(prefers-color-scheme: dark)';

/** The mode to draw in; "system" follows Windows while the journal runs. */
export function useResolvedMode(mode: ColorMode): ResolvedMode {
  const isSystemDark = useMedia(darkQuery);
  if (mode !== 'system') return mode;
  return isSystemDark ? 'dark' : 'light';
}

/** Marks the page with its mode before the screen is painted. */
export function useApplyTheme(mode: ResolvedMode): void {
  useLayoutEffect(() => {
    const root = document.documentElement;
    root.dataset.mode = mode;
    root.style.colorScheme = mode;
  }, [mode]);
}

/** Whether a Windows contrast theme may replace the journal's colours. */
export function useContrastChoice() {
  return usePersistentState('ui.followSystemContrast', false, isBoolean);
}

const contrastQuery = '(forced-colors: active)';

/** Lets a Windows contrast theme replace the journal's colours, or keeps them; tells the mode of the one in force. */
export function useSystemContrast(follow: boolean): ResolvedMode | null {
  useLayoutEffect(() => {
    document.documentElement.classList.toggle('follow-system-contrast', follow);
  }, [follow]);
  const mode = useResolvedMode('system');
  return useMedia(contrastQuery) && follow ? mode : null;
}

function useMedia(query: string): boolean {
  const watch = useCallback(
    (onChange: () => void) => {
      const list = window.matchMedia(query);
      list.addEventListener('change', onChange);
      return () => list.removeEventListener('change', onChange);
    },
    [query],
  );
  return useSyncExternalStore(watch, () => window.matchMedia(query).matches);
}

/** Changes exactly when the page's colours or its figures' font do, so that charts know when to build again. */
export function themeKeyOf(
  mode: ResolvedMode,
  { accent, typeface }: DisplayPrefs,
  systemContrast: ResolvedMode | null,
): string {
  return [mode, accent, typeface, ...(systemContrast ? ['contrast', systemContrast] : [])].join('-');
}
