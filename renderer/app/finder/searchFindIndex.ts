import type { FindEntry } from './findIndex';

/** The entries that hold every word of the query, names before mere keywords. */
export function searchFindIndex(entries: readonly FindEntry[], query: string, limit = 40): FindEntry[] {
  const whole = fold(query);
  if (whole === '') return entries.filter((entry) => entry.where === 'Page');
  const words = whole.split(' ');

  const score = (entry: FindEntry): number | null => {
    const label = fold(entry.label);
    const text = `${label} ${fold(entry.where)} ${fold(entry.keywords ?? '')}`;
    if (!words.every((word) => text.includes(word))) return null;
    if (label.startsWith(whole)) return 0;
    if (label.includes(whole)) return 1;
    return words.every((word) => label.includes(word)) ? 2 : 3;
  };

  return entries
    .map((entry) => ({ entry, score: score(entry) }))
    .filter((match): match is { entry: FindEntry; score: number } => match.score !== null)
    .sort((a, b) => a.score - b.score)
    .slice(0, limit)
    .map((match) => match.entry);
}

/** Lower case without accents; "&", "%" and "$" stay, so that "P&L" is one word. */
function fold(text: string): string {
  return text
    .toLowerCase()
    .normalize('NFD')
    .replace(/[\u0300-\u036f]/g, '')
    .replace(/[^a-z0-9&%$]+/g, ' ')
    .trim();
}
