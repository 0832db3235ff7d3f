const ENTITIES: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;', '"': '&quot;', "'": '&#39;' };

/** Tooltips are markup, and names of accounts, symbols and tags come from files and from the trader. */
export function escapeHtml(text: string): string {
  return text.replace(/[&<>"']/g, (character) => ENTITIES[character] ?? character);
}

/** A tooltip's markup: what is pointed at, then its figures, each on a line of its own. */
export function chartTip(title: string, ...lines: string[]): string {
  const head = `<span class="muted">${escapeHtml(title)}</span>`;
  return [head, ...lines.map((line) => `<b>${escapeHtml(line)}</b>`)].join('<br>');
}
