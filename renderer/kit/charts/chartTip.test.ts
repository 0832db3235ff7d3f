/*
 * Holds `chartTip` to its exact markup, for the looks of text as well as for escaping.
 */
import { expect, it } from 'vitest';
import { bold, chartTip, faint } from './chartTip';

it('mixes plain, bold and faint text on a line', () => {
  expect(chartTip('March', ['Net ', bold('$120.00'), ' · 2 trades'], faint('Click to open'))).toBe(
    '<span class="muted">March</span><br>Net <b>$120.00</b> · 2 trades<br><span class="faint">Click to open</span>',
  );
});

// The same name goes in as title, as bare line and as pieces of a list, since each takes its own
// way to the escaping.
it('shows names from files as text, wherever they stand', () => {
  const name = '<img src=x onerror="a()">';
  const text = '&lt;img src=x onerror=&quot;a()&quot;&gt;';
  expect(chartTip(name, name, [bold(name), faint(name)])).toBe(
    `<span class="muted">${text}</span><br>${text}<br><b>${text}</b><span class="faint">${text}</span>`,
  );
});
