import type { DateFormat, TimeFormat } from '../../../shared/time/dateFormat';
import type { WeekStart } from '../../../shared/time/weeks';
import { isRecord, isWholeNumber } from '../../../shared/values/checks';

type Density = 'compact' | 'cozy' | 'roomy';
type ExcursionFormat = 'both' | 'dollars' | 'r';
type Typeface = 'classic' | 'modern';
type Accent = 'original' | 'green' | 'blue';

/** How the journal looks and writes dates; stored under "ui.display". */
export type DisplayPrefs = {
  timeFormat: TimeFormat;
  dateFormat: DateFormat;
  weekStart: WeekStart;
  /** Calendars fill their first and last week with the neighbouring months' days. */
  fullWeeks: boolean;
  fontStep: number;
  density: Density;
  /** How the trade detail shows MFE and MAE. */
  excursion: ExcursionFormat;
  typeface: Typeface;
  accent: Accent;
};

export const DEFAULT_DISPLAY: DisplayPrefs = {
  timeFormat: '24h',
  dateFormat: 'default',
  weekStart: 'monday',
  fullWeeks: true,
  fontStep: 0,
  density: 'cozy',
  excursion: 'both',
  typeface: 'classic',
  accent: 'green',
};

export type Option<Value extends string> = { value: Value; label: string };

export const TIME_FORMATS: readonly Option<TimeFormat>[] = [
  { value: '24h', label: '24-hour (14:25)' },
  { value: '12h', label: '12-hour (2:25 PM)' },
];
export const DATE_FORMATS: readonly Option<DateFormat>[] = [
  { value: 'default', label: '10 Jun 2026' },
  { value: 'mdy', label: 'MM/DD/YY (06/10/26)' },
  { value: 'dmy', label: 'DD/MM/YY (10/06/26)' },
  { value: 'iso', label: 'YYYY-MM-DD (2026-06-10)' },
];
export const WEEK_STARTS: readonly Option<WeekStart>[] = [
  { value: 'monday', label: 'Monday' },
  { value: 'sunday', label: 'Sunday' },
];
export const DENSITIES: readonly Option<Density>[] = [
  { value: 'compact', label: 'Compact' },
  { value: 'cozy', label: 'Cozy' },
  { value: 'roomy', label: 'Roomy' },
];
export const EXCURSION_FORMATS: readonly Option<ExcursionFormat>[] = [
  { value: 'both', label: '$ + R' },
  { value: 'dollars', label: '$ only' },
  { value: 'r', label: 'R only' },
];
export const TYPEFACES: readonly Option<Typeface>[] = [
  { value: 'classic', label: 'Arial' },
  { value: 'modern', label: 'Inter + JetBrains Mono' },
];
export const ACCENTS: readonly Option<Accent>[] = [
  { value: 'original', label: 'Original' },
  { value: 'green', label: 'Green' },
  { value: 'blue', label: 'Blue' },
];

export const FONT_STEPS = { min: -2, max: 4 } as const;
/** The page's font size in pixels at step 0. */
const BASE_FONT = 13;

/** How much the whole page is enlarged at a font step. */
export function zoomOf(fontStep: number): number {
  return (BASE_FONT + fontStep) / BASE_FONT;
}

/** A check for the values of an option table. */
export function oneOf<Value extends string>(table: readonly Option<Value>[]): (value: unknown) => value is Value {
  return (value): value is Value => table.some((option) => option.value === value);
}

export function isDisplayPrefs(value: unknown): value is DisplayPrefs {
  return (
    isRecord(value) &&
    oneOf(TIME_FORMATS)(value.timeFormat) &&
    oneOf(DATE_FORMATS)(value.dateFormat) &&
    oneOf(WEEK_STARTS)(value.weekStart) &&
    typeof value.fullWeeks === 'boolean' &&
    isWholeNumber(value.fontStep, FONT_STEPS.min, FONT_STEPS.max) &&
    oneOf(DENSITIES)(value.density) &&
    oneOf(EXCURSION_FORMATS)(value.excursion) &&
    oneOf(TYPEFACES)(value.typeface) &&
    oneOf(ACCENTS)(value.accent)
  );
}

/** Gives a record stored before a preference existed that preference's default, and leaves the other choices alone. */
export function upgradeDisplayPrefs(stored: unknown): unknown {
  return isRecord(stored) ? { ...DEFAULT_DISPLAY, ...stored } : stored;
}
