/*
 * Turns a palette into the whole style sheet of a report, as one string: every colour comes from
 * the argument, while sizes, spacing and paper format are fixed. The page components choose among
 * these rules by class name alone, so `breaks`, `pair`, `chart`, `profit`, `loss` and the `bar-`
 * names must stay the same on both sides; a mismatch raises no error and just loses the style.
 * Page breaks follow one pattern: sections, figures, table rows and trade boxes are kept whole by
 * default, and `breaks` lifts that for content that may be longer than a page.
 */
import type { ReportPalette } from './reportPalettes';

/** The styles of a report page. They travel inside the document, which is printed on its own. */
export function reportCss({ page, surface, text, muted, border, accent, profit, loss }: ReportPalette): string {
  // Order and specificity matter here. `.breaks` beats the bare `section` rule because a class
  // outranks an element, and `.trade > .breaks` likewise beats `.trade > *`. The `bar-` rules
  // weigh the same as `.trade > *`, so they must come after it, or its 1px side border would
  // replace the 5px bar. A trade box has no border of its own: each child draws the sides, the
  // first adds the top and the last the bottom, so a box split between children still looks
  // joined. Its 15px of padding less the 5px negative margin leaves 10px between two boxes.
  return `
@page { size: letter; margin: 14mm 12mm 10mm; background: ${page}; }
:root { color-scheme: only light; forced-color-adjust: none; }
* { box-sizing: border-box; margin: 0; padding: 0; }
html, body { background: ${page}; }
body {
  padding-right: 1px; color: ${text}; font: 11px/1.4 Arial, Helvetica, sans-serif; font-variant-numeric: tabular-nums;
  print-color-adjust: exact; -webkit-print-color-adjust: exact; orphans: 3; widows: 3;
}
ul { list-style: none; }

header { margin-bottom: 16px; padding-bottom: 10px; border-bottom: 1px solid ${border}; }
.brand { color: ${accent}; font-weight: 700; }
h1 { margin: 2px 0 4px; font-size: 22px; line-height: 1.25; }
h2 {
  margin-bottom: 6px; color: ${muted}; font-size: 12px; font-weight: 700; letter-spacing: 0.06em;
  text-transform: uppercase; break-after: avoid;
}
h2 .note { font-weight: 400; letter-spacing: 0; text-transform: none; }
h3, dt, th {
  color: ${muted}; font-size: 9px; font-weight: 400; text-transform: uppercase; break-after: avoid;
}
section { margin-bottom: 12px; break-inside: avoid; }
.breaks { break-inside: auto; }
/* What the trader writes: a long link that can't break would shrink every page. */
header p, .facts dd, .chips li, .notes p, figcaption { overflow-wrap: anywhere; }
.muted { color: ${muted}; }
.profit { color: ${profit}; }
.loss { color: ${loss}; }

.stats { display: grid; grid-template-columns: repeat(5, 1fr); gap: 6px; }
.stats > div { padding: 7px 9px; border: 1px solid ${border}; border-radius: 5px; background: ${surface}; }
.stats dd { font-size: 14px; font-weight: 700; line-height: 1.35; }
.stats .detail { color: ${muted}; font-size: 9px; font-weight: 400; }

.charts { display: grid; grid-auto-flow: column; grid-auto-columns: 1fr; gap: 10px; break-inside: avoid; }
.chart { border: 1px solid ${border}; border-radius: 5px; background: ${surface}; }
.chart svg { display: block; width: 100%; height: auto; }

.chips { break-inside: avoid; display: flex; flex-wrap: wrap; gap: 4px; }
.chips li { padding: 1px 8px; border: 1px solid ${border}; border-radius: 99px; background: ${page}; font-size: 9.5px; }
.notes h3 { margin-bottom: 2px; }
.notes p { min-height: 1lh; white-space: pre-wrap; }
figure { break-inside: avoid; }
figure + figure { margin-top: 10px; }
figure img { display: block; max-width: 100%; max-height: 175mm; border-radius: 5px; }
figcaption { margin-top: 3px; color: ${muted}; font-size: 9.5px; }

.trades { break-before: page; break-inside: auto; }
/* The room below each box is kept on its page: the note after the last one fits in and never stands alone. */
.trade { margin-bottom: -5px; padding-bottom: 15px; break-inside: avoid; }
.trade.breaks { break-inside: auto; }
.trade > * {
  padding: 4px 12px; border: solid ${border}; border-width: 0 1px; background: ${surface} padding-box;
  break-inside: avoid; box-decoration-break: clone; -webkit-box-decoration-break: clone;
}
.trade > :first-child {
  padding-top: 10px; border-top-width: 1px; border-top-left-radius: 5px; border-top-right-radius: 5px;
}
.trade > :last-child {
  padding-bottom: 10px; border-bottom-width: 1px; border-bottom-left-radius: 5px; border-bottom-right-radius: 5px;
}
.trade > figure { margin-top: -1px; }
.trade > .breaks { break-inside: auto; }
.text:not(.breaks) + figure { break-before: avoid; }
.pair img { max-width: 78%; }
.bar-flat > * { border-left: 5px solid ${muted}; }
.bar-profit > * { border-left: 5px solid ${profit}; }
.bar-loss > * { border-left: 5px solid ${loss}; }
.text > * + * { margin-top: 8px; }
.head { display: flex; justify-content: space-between; align-items: baseline; gap: 12px; break-after: avoid; }
.head h3 { color: inherit; font-size: 13px; font-weight: 700; letter-spacing: 0; text-transform: none; }
.head strong { font-size: 16px; line-height: 1.25; }
.body { display: flex; gap: 14px; break-inside: avoid; }
.facts { flex: 1; display: grid; grid-template-columns: repeat(4, 1fr); gap: 7px 10px; align-content: start; }
.facts dd { font-weight: 700; }
.body .chart { flex: none; width: 300px; border: 0; background: none; }
.next-part { display: none; }
.foot { margin-top: -1lh; color: ${muted}; font-size: 9px; }

table { width: 100%; border-collapse: collapse; font-size: 10px; }
th { padding: 3px 8px 3px 0; text-align: left; border-bottom: 1px solid ${muted}; }
td { padding: 4px 8px 4px 0; border-bottom: 1px solid ${border}; }
tr { break-inside: avoid; }
th:last-child, td:last-child { padding-right: 0; }
td.number, th.number { text-align: right; }
`;
}
