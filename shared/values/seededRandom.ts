/** A generator of numbers from 0 up to 1 (mulberry32); the same seed always gives the same sequence. */
export function seededRandom(seed: number): () => number {
  // A typed array keeps the state a plain 32-bit word; as a variable it would be allocated anew at every draw.
  const state = new Int32Array([seed]);
  return () => {
    const next = ((state[0] ?? 0) + 0x6d2b79f5) | 0;
    state[0] = next;
    let word = Math.imul(next ^ (next >>> 15), next | 1);
    word ^= word + Math.imul(word ^ (word >>> 7), word | 61);
    return ((word ^ (word >>> 14)) >>> 0) / 4294967296;
  };
}
