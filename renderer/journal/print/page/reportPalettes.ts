/*
 * Holds the fixed colours of each report theme, from which both the style sheet and the charts are
 * drawn.
 */
import type { ReportTheme } from '../reportPrefs';

/** The colours of a report page; they don't follow the window's. */
export type ReportPalette = {
  page: string;
  /**
   * Fills the boxes and charts that lie on the page.
   */
  surface: string;
  text: string;
  muted: string;
  border: string;
  accent: string;
  profit: string;
  loss: string;
};

/**
 * The Record type demands a full palette for each theme.
 */
export const REPORT_PALETTES: Readonly<Record<ReportTheme, ReportPalette>> = {
  light: {
    page: '#ffffff',
    surface: '#f5f5f7',
    text: '#1d1d1f',
    muted: '#6e6e73',
    border: '#e3e3e8',
    accent: '#0a6cf0',
    profit: '#1f9d47',
    loss: '#d93a2f',
  },
  dark: {
    page: '#0b0c0f',
    surface: '#16181d',
    text: '#f5f5f7',
    muted: '#a1a1aa',
    border: '#2a2c33',
    accent: '#4c8dff',
    profit: '#30d158',
    loss: '#ff453a',
  },
};
