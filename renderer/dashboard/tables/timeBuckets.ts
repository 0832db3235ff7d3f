import type { SessionTime } from '../../../shared/time/sessionTimes';

/** The minutes of the day cut into ranges of one width; the last one may be narrower. */
export function timeBuckets(width: number, start: number, end: number): SessionTime[] {
  const count = Math.ceil((end - start) / width);
  return Array.from({ length: count }, (_, place) => {
    const from = start + place * width;
    return { label: '', from, to: Math.min(from + width, end) };
  });
}
