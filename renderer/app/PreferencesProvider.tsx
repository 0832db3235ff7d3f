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
  const systemContrast = useSystemContrast(followSystemContrast);
  // A contrast theme is dark or light by itself.
  const mode = useResolvedMode(systemContrast ? 'system' : colorMode);
  useApplyTheme(mode);
  return (
    <DisplayProvider prefs={display} themeKey={themeKeyOf(mode, display, systemContrast)}>
      <ResultUnitProvider>{children}</ResultUnitProvider>
    </DisplayProvider>
  );
}
