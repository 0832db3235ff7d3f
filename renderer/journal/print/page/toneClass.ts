/** The class that colours a figure by its sign; none for zero and for what is missing. */
export function toneClass(tone: number | null | undefined): 'profit' | 'loss' | undefined {
  if (!tone) return undefined;
  return tone > 0 ? 'profit' : 'loss';
}
