import { createContext, type ReactNode, useContext, useEffect, useLayoutEffect, useRef } from 'react';
import { kestrune } from '../../../bridge/client';
import { setDateTimeFormat } from '../../../shared/time/dateFormat';
import { DEFAULT_DISPLAY, type DisplayPrefs, zoomOf } from './displayPrefs';

const DisplayContext = createContext<DisplayPrefs>(DEFAULT_DISPLAY);

const ThemeKeyContext = createContext('');

type DisplayProviderProps = { prefs: DisplayPrefs; themeKey: string; children: ReactNode };

/** Applies the display preferences to the whole window and hands them to the pages. */
export function DisplayProvider({ prefs, themeKey, children }: DisplayProviderProps) {
  const { dateFormat, timeFormat, fontStep, density, typeface, accent } = prefs;

  // While drawing, because the dates of this very drawing are to follow it.
  setDateTimeFormat(dateFormat, timeFormat);

  const wait = useRef(0);
  useEffect(() => {
    const timer = setTimeout(() => kestrune.setZoom(zoomOf(fontStep)), wait.current);
    // The page moves as it grows: whoever wants more than one step presses again before.
    wait.current = 400;
    return () => clearTimeout(timer);
  }, [fontStep]);

  // Before the screen is painted: no frame shows the old look, and charts, which build afterwards, read the new one.
  useLayoutEffect(() => {
    const root = document.documentElement.dataset;
    root.density = density;
    root.font = typeface;
    root.accent = accent;
  }, [density, typeface, accent]);

  return (
    <DisplayContext value={prefs}>
      <ThemeKeyContext value={themeKey}>{children}</ThemeKeyContext>
    </DisplayContext>
  );
}

export function useDisplay(): DisplayPrefs {
  return useContext(DisplayContext);
}

/** Changes with the page's colours and its figures' font; what draws on a canvas draws again then. */
export function useThemeKey(): string {
  return useContext(ThemeKeyContext);
}
