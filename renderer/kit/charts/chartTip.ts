const ENTITIES: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;', '"': '&quot;', "'": '&#39;' };

/** A piece of a tooltip's line: plain text, or text with a weight. */
type TipPart = string | { text: string; look: 'bold' | 'faint' };
/** One piece, or several that stand beside each other. */
export type TipLine = TipPart | readonly TipPart[];

/** A figure. */
export const bold = (text: string): TipPart => ({ text, look: 'bold' });
/** What may be done here, or a side fact. */
export const faint = (text: string): TipPart => ({ text, look: 'faint' });

/** A tooltip's markup: what is pointed at, then its lines. All text is shown as it is, whatever a file had in it. */
export function chartTip(title: string, ...lines: TipLine[]): string {
  const head = `<span class="muted">${escapeHtml(title)}</span>`;
  return [head, ...lines.map((line) => (isPart(line) ? markup(line) : line.map(markup).join('')))].join('<br>');
}

function isPart(line: TipLine): line is TipPart {
  return typeof line === 'string' || 'text' in line;
}

function markup(part: TipPart): string {
  if (typeof part === 'string') return escapeHtml(part);
  const text = escapeHtml(part.text);
  return part.look === 'bold' ? `<b>${text}</b>` : `<span class="faint">${text}</span>`;
}

function escapeHtml(text: string): string {
  return text.replace(/[&<>"']/g, (character) => ENTITIES[character] ?? character);
}
