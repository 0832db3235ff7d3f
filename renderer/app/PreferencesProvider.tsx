import type { ReactNode } from 'react';
import { ResultUnitProvider } from '../journal/resultUnit';
import {
  themeKeyOf,
  useApplyTheme,
  useColorMode,
  useContrastChoice,
  useResolvedMode,
  useSystemContrast,
} from '../kit/display/colorMode';
import { DisplayProvider } from '../kit/display/DisplayProvider';
import { useDisplayPrefs } from '../kit/display/useDisplayPrefs';

/** Shows the window as the trader likes it: its colours and type, its dates, and the unit of its results. */
export function PreferencesProvider({ children }: { children: ReactNode }) {
  const [display] = useDisplayPrefs();
  const [colorMode] = useColorMode();
  const [followSystemContrast] = useContrastChoice();
  const mode = useResolvedMode(colorMode);
  useApplyTheme(mode);
  const systemContrast = useSystemContrast(followSystemContrast);
  return (
    <DisplayProvider prefs={display} themeKey={themeKeyOf(mode, display, systemContrast)}>
      <ResultUnitProvider>{children}</ResultUnitProvider>
    </DisplayProvider>
  );
}
