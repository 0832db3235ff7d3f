/*
 * Defines the choices for a printed report, their defaults and how a stored choice is read back.
 * The option lists serve twice: they carry the labels, and their values are what the guard
 * accepts. Stored data is first filled up from the defaults and then has to pass the guard.
 */
import { isOneOf, isRecord } from '../../../shared/values/checks';
import { readPersistentState } from '../../kit/preferences/preferences';

type Choice<Value extends string> = { value: Value; label: string };

export type ReportTheme = 'light' | 'dark';
export type ReportOrder = 'table' | 'oldest' | 'newest';
/**
 * A new member must also be added to REPORT_SECTIONS by hand: the compiler asks for it in
 * DEFAULT_REPORT, but not in that list, and the guard checks just the keys listed there.
 */
type ReportSection = 'performance' | 'risk' | 'consistency' | 'charts' | 'trades' | 'tradeCurve' | 'accentBar';

export const REPORT_THEMES: readonly Choice<ReportTheme>[] = [
  { value: 'light', label: 'Light' },
  { value: 'dark', label: 'Dark' },
];

/** Of the trade pages. */
export const REPORT_ORDERS: readonly Choice<ReportOrder>[] = [
  { value: 'table', label: 'As in the Trades table' },
  { value: 'oldest', label: 'Oldest first' },
  { value: 'newest', label: 'Newest first' },
];

/** What a trading report can go without. */
export const REPORT_SECTIONS: readonly { key: ReportSection; label: string }[] = [
  { key: 'performance', label: 'Performance stats (cover)' },
  { key: 'risk', label: 'Risk stats (cover)' },
  { key: 'consistency', label: 'Consistency stats (cover)' },
  { key: 'charts', label: 'Charts (cover)' },
  { key: 'trades', label: 'Trade pages' },
  { key: 'tradeCurve', label: 'P&L path on each trade' },
  { key: 'accentBar', label: 'Coloured bar beside each trade' },
];

export type ReportPrefs = {
  theme: ReportTheme;
  order: ReportOrder;
  /** True leaves the part out. */
  hide: Record<ReportSection, boolean>;
};

/**
 * Stored choices are looked up under this name, so changing it leaves them behind.
 */
export const REPORT_PREFS_KEY = 'ui.report';

export const DEFAULT_REPORT: ReportPrefs = {
  theme: 'light',
  order: 'table',
  hide: {
    performance: false,
    risk: false,
    consistency: false,
    charts: false,
    trades: false,
    tradeCurve: false,
    accentBar: false,
  },
};

export function isReportPrefs(value: unknown): value is ReportPrefs {
  if (!isRecord(value) || !isRecord(value.hide)) return false;
  const { theme, order, hide } = value;
  return (
    isOneOf(theme, valuesOf(REPORT_THEMES)) &&
    isOneOf(order, valuesOf(REPORT_ORDERS)) &&
    REPORT_SECTIONS.every(({ key }) => typeof hide[key] === 'boolean')
  );
}

/** A record from before a part existed shows that part. */
export function upgradeReportPrefs(stored: unknown): unknown {
  if (!isRecord(stored)) return stored;
  const hide = isRecord(stored.hide) ? stored.hide : {};
  // Later spreads win, and `hide` is merged by itself because a plain spread would replace it
  // whole. `{ hide: { risk: true } }` becomes light, table order, with risk alone hidden.
  return { ...DEFAULT_REPORT, ...stored, hide: { ...DEFAULT_REPORT.hide, ...hide } };
}

/** The trader's choice at this moment; every export asks anew. */
export function reportPrefs(): ReportPrefs {
  return readPersistentState(REPORT_PREFS_KEY, DEFAULT_REPORT, isReportPrefs, upgradeReportPrefs);
}

function valuesOf<Value extends string>(choices: readonly Choice<Value>[]): Value[] {
  return choices.map(({ value }) => value);
}
