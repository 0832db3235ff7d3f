/*
 * Puts the groups of samples on one page, with switches for the date format and the colour mode.
 * The mode goes to `useApplyTheme` and into the theme key, while the date format replaces the
 * default one in the preferences that `DisplayProvider` hands down.
 */
import { useState } from 'react';
import { Segmented } from '../kit/choices/Segmented';
import { type ResolvedMode, themeKeyOf, useApplyTheme } from '../kit/display/colorMode';
import { DisplayProvider } from '../kit/display/DisplayProvider';
import { DATE_FORMATS, DEFAULT_DISPLAY } from '../kit/display/displayPrefs';
import { useControlRules } from '../kit/useControlRules';
import { ChartParts } from './ChartParts';
import { ChoiceParts } from './ChoiceParts';
import { FieldParts } from './FieldParts';
import { FloatingParts } from './FloatingParts';
import { GridParts } from './GridParts';
import styles from './PartsPage.module.css';

/**
 * `as const` keeps the values as the literals 'dark' and 'light', which `setMode` needs; plain
 * strings wouldn't fit `ResolvedMode`.
 */
const MODES = [
  { value: 'dark', label: 'Dark' },
  { value: 'light', label: 'Light' },
] as const;

/** Every shared control in its states, for those who build pages. It isn't part of the program. */
export function PartsPage() {
  const [mode, setMode] = useState<ResolvedMode>('dark');
  // Also the key of `main`, so another format remounts every group and resets its state, such as
  // an open dialog or a typed value.
  const [dateFormat, setDateFormat] = useState(DEFAULT_DISPLAY.dateFormat);
  const display = { ...DEFAULT_DISPLAY, dateFormat };
  useApplyTheme(mode);
  useControlRules();
  return (
    <DisplayProvider prefs={display} themeKey={themeKeyOf(mode, display, null)}>
      <main key={dateFormat} className={styles.page}>
        <header>
          <h1>Parts</h1>
          <Segmented label="Dates" options={DATE_FORMATS} value={dateFormat} onChange={setDateFormat} />
          <Segmented label="Mode" options={MODES} value={mode} onChange={setMode} />
        </header>
        <FieldParts />
        <ChoiceParts />
        <FloatingParts />
        <ChartParts />
        <GridParts />
      </main>
    </DisplayProvider>
  );
}
