import type { StudyFill } from './studyFile';

/**
 * Fills in the order in which they happened. That is the order of their times, but where it breaks the chain of
 * positions more often than the order of the file does: there the PC's clock was set back. Where both break it equally
 * often, simulated fills keep the order of the file: a replay was left in an open position and begun anew, earlier.
 */
export function fillsInOrder(fills: readonly StudyFill[], position: number): StudyFill[] {
  const byTime = fills.map((fill, index) => ({ fill, index })).sort((a, b) => a.fill.time - b.fill.time);
  const ordered: StudyFill[] = [];
  let start = 0;
  let furthest = 0;
  for (const [place, { index }] of byTime.entries()) {
    furthest = Math.max(furthest, index);
    // Up to here both orders hold the same fills.
    if (furthest !== place) continue;
    const timed = byTime.slice(start, place + 1).map(({ fill }) => fill);
    const written = fills.slice(start, place + 1);
    const before = ordered.at(-1)?.position ?? position;
    const gain = breaks(timed, before) - breaks(written, before);
    const isSim = written.every((fill) => fill.isSim);
    for (const fill of gain > 0 || (gain === 0 && isSim) ? written : timed) ordered.push(fill);
    start = place + 1;
  }
  return ordered;
}

/** The position that a fill met. */
export function positionBefore({ position, side, quantity }: StudyFill): number {
  return position - (side === 'buy' ? quantity : -quantity);
}

/** How often a fill doesn't go on from the position that the one before it left. */
function breaks(fills: readonly StudyFill[], position: number): number {
  let count = 0;
  let before = position;
  for (const fill of fills) {
    if (positionBefore(fill) !== before) count += 1;
    before = fill.position;
  }
  return count;
}
