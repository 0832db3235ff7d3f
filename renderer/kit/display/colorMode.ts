import { useLayoutEffect, useSyncExternalStore } from 'react';
import { type DisplayPrefs, type Option, oneOf } from './displayPrefs';

/** Stored under "ui.colorMode". */
export type ColorMode = 'light' | 'dark' | 'system';
export type ResolvedMode = 'light' | 'dark';

export const DEFAULT_COLOR_MODE: ColorMode = 'dark';
export const COLOR_MODES: readonly Option<ColorMode>[] = [
  { value: 'light', label: 'Light' },
  { value: 'dark', label: 'Dark' },
  { value: 'system', label: 'Match Windows' },
];
export const isColorMode = oneOf(COLOR_MODES);

export const darkQuery = '(prefers-color-scheme: dark)';

/** The mode to draw in; "system" follows Windows while the journal runs. */
export function useResolvedMode(mode: ColorMode): ResolvedMode {
  const isSystemDark = useSyncExternalStore(watchSystem, () => window.matchMedia(darkQuery).matches);
  if (mode !== 'system') return mode;
  return isSystemDark ? 'dark' : 'light';
}

function watchSystem(onChange: () => void): () => void {
  const query = window.matchMedia(darkQuery);
  query.addEventListener('change', onChange);
  return () => query.removeEventListener('change', onChange);
}

/** Marks the page with its mode before the screen is painted. */
export function useApplyTheme(mode: ResolvedMode): void {
  useLayoutEffect(() => {
    const root = document.documentElement;
    root.dataset.mode = mode;
    root.style.colorScheme = mode;
  }, [mode]);
}

/** Lets a Windows contrast theme replace the journal's colours, or keeps them. */
export function useSystemContrast(follow: boolean): void {
  useLayoutEffect(() => {
    document.documentElement.classList.toggle('follow-system-contrast', follow);
  }, [follow]);
}

/** Changes exactly when the page's colours or its figures' font do, so that charts know when to build again. */
export function themeKeyOf(mode: ResolvedMode, { accent, typeface }: DisplayPrefs): string {
  return `${mode}-${accent}-${typeface}`;
}

/** The theme key read from the page itself, for what isn't handed one. */
export function useRootMode(): string {
  return useSyncExternalStore(watchRoot, readRoot);
}

function readRoot(): string {
  const { mode = '', accent = '', font = '' } = document.documentElement.dataset;
  return [mode, accent, font].join('-');
}

function watchRoot(onChange: () => void): () => void {
  const observer = new MutationObserver(onChange);
  observer.observe(document.documentElement, { attributeFilter: ['data-mode', 'data-accent', 'data-font'] });
  return () => observer.disconnect();
}
