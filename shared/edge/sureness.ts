export type Sureness = 'strong' | 'likely' | 'unclear';

export const SURENESS_LABEL: Record<Sureness, string> = { strong: 'Strong', likely: 'Likely', unclear: 'Unclear' };

/** How sure a group's edge is, by its score. */
export function sureness(score: number): Sureness {
  const size = Math.abs(score);
  if (size >= 2) return 'strong';
  return size >= 1 ? 'likely' : 'unclear';
}
