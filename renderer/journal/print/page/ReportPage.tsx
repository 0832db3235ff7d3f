/*
 * Frames a printed report: ReportPage writes the whole HTML document with the styles of the chosen
 * palette inside it, and ReportHeader the block with the brand, heading and muted lines. Each
 * takes its own title, one for the document and one for the page.
 */
import type { ReactNode } from 'react';
import { reportCss } from './reportCss';
import type { ReportPalette } from './reportPalettes';

type ReportPageProps = { title: string; palette: ReportPalette; children: ReactNode };

/** The whole document of a report. */
export function ReportPage({ title, palette, children }: ReportPageProps) {
  return (
    <html lang="en">
      <head>
        <meta charSet="utf-8" />
        <title>{title}</title>
        <style>{reportCss(palette)}</style>
      </head>
      <body>{children}</body>
    </html>
  );
}

type ReportHeaderProps = { title: string; lines: readonly string[] };

/**
 * A line's text is also its key, so the lines must differ from one another.
 */
export function ReportHeader({ title, lines }: ReportHeaderProps) {
  return (
    <header>
      <p className="brand">Kestrune Trading Journal</p>
      <h1>{title}</h1>
      {lines.map((line) => (
        <p key={line} className="muted">
          {line}
        </p>
      ))}
    </header>
  );
}
