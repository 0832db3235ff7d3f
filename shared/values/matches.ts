/** A text as it is searched and found: in lower case, with the quotes of a keyboard for those of a mail or a book. */
export function searchText(text: string): string {
  return text
    .toLowerCase()
    .replace(/[‘’‚‛]/g, "'")
    .replace(/[“”„‟]/g, '"');
}

/** The words that were typed. */
export function searchWords(typed: string): string[] {
  return searchText(typed).split(/\s+/).filter(Boolean);
}

/** Whether a search text holds every word, in any order and also inside longer words. */
export function matches(text: string, words: readonly string[]): boolean {
  return words.every((word) => text.includes(word));
}
