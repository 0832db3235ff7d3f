/** The notes of a trade's orders as one text: each once, in the order they came, without empty ones. */
export function joinNotes(notes: readonly string[]): string {
  return [...new Set(notes.filter((note) => note !== ''))].join('; ');
}
