/** Fills the list with days drawn at random, with replacement. */
export function drawDays(drawn: Uint32Array, count: number, random: () => number): Uint32Array {
  for (let place = 0; place < drawn.length; place += 1) drawn[place] = Math.floor(random() * count);
  return drawn;
}
