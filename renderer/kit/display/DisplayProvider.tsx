import { createContext, type ReactNode, useContext, useEffect, useLayoutEffect } from 'react';
import { kestrune } from '../../../bridge/client';
import { setDateTimeFormat } from '../../../shared/time/dateFormat';
import { DEFAULT_DISPLAY, type DisplayPrefs, zoomOf } from './displayPrefs';

export const DisplayContext = createContext<DisplayPrefs>(DEFAULT_DISPLAY);

/** Applies the display preferences to the whole window and hands them to the pages. */
export function DisplayProvider({ prefs, children }: { prefs: DisplayPrefs; children: ReactNode }) {
  const { dateFormat, timeFormat, fontStep, density, typeface, accent } = prefs;

  // While drawing, because the dates of this very drawing are to follow it.
  setDateTimeFormat(dateFormat, timeFormat);

  useEffect(() => kestrune.setZoom(zoomOf(fontStep)), [fontStep]);

  // Before the screen is painted: no frame shows the old look, and charts, which build afterwards, read the new one.
  useLayoutEffect(() => {
    const root = document.documentElement.dataset;
    root.density = density;
    root.font = typeface;
    root.accent = accent;
  }, [density, typeface, accent]);

  return <DisplayContext value={prefs}>{children}</DisplayContext>;
}

export function useDisplay(): DisplayPrefs {
  return useContext(DisplayContext);
}
